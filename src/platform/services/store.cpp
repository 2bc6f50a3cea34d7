#include "platform/services/store.h"

#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <utility>

#include "platform/files.h"
#include "platform/log.h"
#include "platform/services/stand_in.h"
#include "platform/wall_clock.h"

namespace {

StandIn service("store");
std::vector<StoreProduct> products;
StoreListener listener;
std::string productOnScreen, noteOnScreen;

// The store remembers every purchase of the account, whatever happens to the game's own data.
struct Sale {
    StorePurchase purchase;
    bool isConfirmed = false;
};
std::vector<Sale> sales;

void ReadSales() {
    sales.clear();
    const auto file = nlohmann::json::parse(ReadFile(service.GetFile()).text, nullptr, false);
    if (!file.is_array()) return;
    try {
        for (const auto& sale : file) {
            sales.push_back({{sale.at("product"), sale.at("transaction"), sale.at("note"), sale.at("time")},
                             sale.at("confirmed")});
        }
    } catch (const nlohmann::json::exception& error) {
        LogError(fmt::format("{}: {}", service.GetFile(), error.what()));
    }
}

void WriteSales() {
    auto file = nlohmann::json::array();
    for (const auto& [purchase, isConfirmed] : sales) {
        file.push_back({{"product", purchase.productId},
                        {"transaction", purchase.transactionId},
                        {"note", purchase.note},
                        {"time", purchase.boughtAt},
                        {"confirmed", isConfirmed}});
    }
    WriteFile(service.GetFile(), file.dump(1));
}

const StoreProduct* FindProduct(const std::string& id) {
    const auto found = std::ranges::find(products, id, &StoreProduct::id);
    return found == products.end() ? nullptr : &*found;
}

void TellAgain(bool (*isWanted)(const Sale&)) {
    const std::vector<Sale> all = sales;  // a copy, because a listener may confirm a purchase
    for (const Sale& sale : all) {
        StorePurchase purchase = sale.purchase;
        purchase.isRestored = sale.isConfirmed;
        if (isWanted(sale)) listener.purchased(purchase);
    }
}

bool IsUnconfirmed(const Sale& sale) { return !sale.isConfirmed; }

void TellFailure(const std::string& productId, const std::string& reason) {
    if (listener.purchaseFailed) listener.purchaseFailed(productId, reason);
}

}  // namespace

void StartStore(std::vector<StoreProduct> offered, StoreListener heard) {
    productOnScreen.clear();
    service.Answer([offered = std::move(offered), heard = std::move(heard)](const ServiceOutcome& outcome) {
        if (!outcome.IsCompleted()) return heard.startFailed(outcome.error);
        products = offered;
        listener = heard;
        ReadSales();
        listener.started();
        TellAgain(IsUnconfirmed);
    });
}

std::string GetStorePrice(const std::string& productId) {
    const StoreProduct* product = FindProduct(productId);
    return product ? fmt::format("${:.2f}", product->priceInDollars) : "";
}

void BuyProduct(const std::string& productId, const std::string& note) {
    service.Note("buy " + productId);
    if (!FindProduct(productId) || !productOnScreen.empty())
        return service.Answer(
            [productId](const ServiceOutcome&) { TellFailure(productId, "ProductUnavailable"); });
    productOnScreen = productId;
    noteOnScreen = note;
}

const std::string& GetProductOnScreen() { return productOnScreen; }

// The money is taken immediately, even if the game ends before it is notified.
void PayForProductOnScreen() {
    if (productOnScreen.empty()) return;
    const StorePurchase purchase = {std::exchange(productOnScreen, {}),
                                    fmt::format("{}-{}", GetWallTime(), sales.size() + 1), noteOnScreen,
                                    GetWallTime()};
    if (service.mood == StandIn::Mood::Works || service.mood == StandIn::Mood::IsLate) {
        sales.push_back({purchase});
        WriteSales();
    }
    service.Answer([purchase](const ServiceOutcome& outcome) {
        if (outcome.IsCompleted()) return listener.purchased(purchase);
        const bool isCancelled = outcome.kind == ServiceOutcome::Kind::Cancelled;
        TellFailure(purchase.productId, isCancelled ? userCancelled : outcome.error);
    });
}

void CancelProductOnScreen() {
    if (!productOnScreen.empty()) TellFailure(std::exchange(productOnScreen, {}), userCancelled);
}

void DeliverAllPurchasesAgain() {
    for (Sale& sale : sales) sale.isConfirmed = false;
    if (listener.purchased) TellAgain(IsUnconfirmed);
}

void ConfirmPurchase(const std::string& transactionId) {
    const auto sale =
        std::ranges::find(sales, transactionId, [](const Sale& sale) { return sale.purchase.transactionId; });
    if (sale == sales.end()) return;
    service.Note("confirm " + sale->purchase.productId);
    sale->isConfirmed = true;
    WriteSales();
}

void RestorePurchases(ServiceAnswer answer) {
    service.Answer([answer = std::move(answer)](const ServiceOutcome& outcome) {
        if (answer) answer(outcome);
        if (!outcome.IsCompleted() || !listener.purchased) return;
        TellAgain([](const Sale& sale) {
            const StoreProduct* product = FindProduct(sale.purchase.productId);
            return product && product->kind != StoreProduct::Kind::Consumable;
        });
    });
}
