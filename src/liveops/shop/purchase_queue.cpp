#include "liveops/shop/purchase_queue.h"

#include "engine/interface/screens.h"
#include "platform/log.h"
#include "records/liveops/shop.h"
#include "startup/saving/persistency_manager.h"

namespace {

constexpr float retrySeconds = 1;

}  // namespace

std::vector<StoreProduct> ListProducts() {
    std::vector<StoreProduct> products;
    for (const InAppPurchaseSO* offer : AllAssets<InAppPurchaseSO>()) {
        if (!offer->IsFree())
            products.push_back({offer->idPurchase, offer->productType, offer->priceInDollars});
    }
    return products;
}

void PurchaseQueue::InitializeStore() {
    const Ref<PurchaseQueue> self = this;  // the store may reply after the game has restarted
    StoreListener listener;
    listener.started = [self] {
        if (!self) return;
        self->isStoreReady = true;
        self->OnStoreStarted.Raise();
    };
    listener.startFailed = [self](const std::string& reason) {
        LogInfo("Initialization Failed: " + reason);
        if (self) self->StartRoutine(self->RetryInitialization());
    };
    listener.purchased = [self](const StorePurchase& purchase) {
        if (self) self->HearPurchase(purchase);
    };
    listener.purchaseFailed = [self](const std::string&, const std::string& reason) {
        if (self) self->HearFailure(reason);
    };
    StartStore(ListProducts(), std::move(listener));
}

Routine PurchaseQueue::RetryInitialization() {
    co_await Seconds(retrySeconds);
    InitializeStore();
}

void PurchaseQueue::Request(const InAppPurchaseSO& offer, const std::string& note) {
    requested = offer.idPurchase;
    BuyProduct(offer.idPurchase, note);
}

void PurchaseQueue::HearPurchase(const StorePurchase& purchase) {
    if (purchase.productId == requested && !purchase.isRestored) requested.clear();
    // Leave it unconfirmed: a later version of the game may know the product.
    if (!FindProductOffer(purchase.productId))
        return LogWarning("The store delivers an unknown product: " + purchase.productId);
    paid.push_back(purchase);
    OnArrived.Raise();
}

void PurchaseQueue::HearFailure(const std::string& reason) {
    LogInfo("PurchaseFailed");
    requested.clear();
    OnPurchaseFailed.Raise(reason);
}

std::optional<StorePurchase> PurchaseQueue::Take() {
    if (paid.empty()) return {};
    StorePurchase oldest = std::move(paid.front());
    paid.pop_front();
    return oldest;
}

void PurchaseQueue::TakeUpKept() {
    paid.insert(paid.end(), kept.begin(), kept.end());
    kept.clear();
}

Routine PurchaseQueue::SaveAndConfirm(std::string transactionId) {
    co_await ForceSaveAndWait();
    ConfirmPurchase(transactionId);
}

void BuildStore(Object& root) {
    root.Add<PurchaseQueue>();
    CreateScreen("Store").SetParent(&root);
}
