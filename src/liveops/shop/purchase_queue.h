#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "platform/services/store.h"

class InAppPurchaseSO;

// Returns everything that the store sells for this game.
std::vector<StoreProduct> ListProducts();

// Connects the game with the store. Survives all changes of mode, and keeps paid purchases until the main
// screen can grant them. Every paid purchase arrives exactly once:
//
//   - at least once, because the store reports a purchase at every start until it is confirmed, and it is
//     confirmed only when the goods are saved on the device and on the server;
//   - at most once, because the ledger knows whether the current state includes it (purchase_ledger.h).
class PurchaseQueue : public Component {
public:
    Event<> OnStoreStarted;  // the prices are known
    Event<> OnArrived;       // there is something to `Take`
    Event<std::string> OnPurchaseFailed;

    bool IsStoreReady() const { return isStoreReady; }
    bool HasPaid() const { return !paid.empty(); }  // true while a paid purchase waits to be taken
    // Also true while the store works on a request.
    bool IsBusy() const { return !requested.empty() || HasPaid(); }
    void Request(const InAppPurchaseSO& offer, const std::string& note);

    std::optional<StorePurchase> Take();  // returns the oldest purchase
    void PutBack(const StorePurchase& purchase) { paid.push_front(purchase); }
    // Sets aside a purchase that cannot be granted yet, so that others can go on. `TakeUpKept` puts it back.
    void Keep(const StorePurchase& purchase) { kept.push_back(purchase); }
    void TakeUpKept();
    // Call this once the player has the goods. Saves, then confirms the purchase to the store.
    void ConfirmOnceSaved(const std::string& transactionId) { StartRoutine(SaveAndConfirm(transactionId)); }

    void Start() override { InitializeStore(); }

private:
    void InitializeStore();
    Routine RetryInitialization();
    void HearPurchase(const StorePurchase& purchase);
    void HearFailure(const std::string& reason);
    Routine SaveAndConfirm(std::string transactionId);

    bool isStoreReady = false;
    std::string requested;  // the requested product, until the store replies
    std::deque<StorePurchase> paid, kept;
};

// Adds the queue and the test store's dialog to `root`, which lives as long as the game runs.
void BuildStore(Object& root);
