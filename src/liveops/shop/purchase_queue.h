#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "platform/services/store.h"

class InAppPurchaseSO;

// What the store is to sell.
std::vector<StoreProduct> ListProducts();

// The game's end of the line to the store. It lives through all changes of mode, and holds what was paid for
// until the main screen is there to grant it. What was paid for arrives exactly once:
//
//   - at least once, because the store tells a purchase again at every start until it is confirmed, and it is
//     confirmed only when the goods are saved on the device and on the server;
//   - at most once, because the ledger knows whether the running save holds it (purchase_ledger.h).
class PurchaseQueue : public Component {
public:
    Event<> OnStoreStarted;  // the prices are known
    Event<> OnArrived;       // there is something to `Take`
    Event<std::string> OnPurchaseFailed;

    bool IsStoreReady() const { return isStoreReady; }
    // From `Request` until the purchase has failed or was taken.
    bool IsBusy() const { return !requested.empty() || !paid.empty(); }
    void Request(const InAppPurchaseSO& offer, const std::string& note);

    std::optional<StorePurchase> Take();  // the oldest
    void PutBack(const StorePurchase& purchase) { paid.push_front(purchase); }
    // For what cannot be granted for long: it holds up no other purchase, until `TakeUpKept` puts it back.
    void Keep(const StorePurchase& purchase) { kept.push_back(purchase); }
    void TakeUpKept();
    // The running state holds its goods.
    void ConfirmOnceSaved(const std::string& transactionId) { StartRoutine(SaveAndConfirm(transactionId)); }

    void Start() override { InitializeStore(); }

private:
    void InitializeStore();
    Routine RetryInitialization();
    void HearPurchase(const StorePurchase& purchase);
    void HearFailure(const std::string& reason);
    Routine SaveAndConfirm(std::string transactionId);

    bool isStoreReady = false;
    std::string requested;  // the product that the store has not answered for
    std::deque<StorePurchase> paid, kept;
};

// The queue and the stand-in's dialog, below the root of what lives for the whole run.
void BuildStore(Object& root);
