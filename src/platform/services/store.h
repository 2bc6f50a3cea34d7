#pragma once

#include <cstdint>

#include "platform/services/service.h"

// The store, where players pay with real money.

struct StoreProduct {
    // A real store renews a subscription by itself, and charges for it. The season pass and the year without
    // videos must not renew: connect them to a kind of product that ends by itself, can be bought again, and
    // is restored until it ends.
    enum class Kind {
        Consumable,     // can be bought again and again, and is never restored
        NonConsumable,  // bought once, and kept for ever
        Subscription,   // lasts for a limited time, and can then be bought again
    };
    std::string id;
    Kind kind = Kind::Consumable;
    double priceInDollars = 0;  // the stand-in charges this list price; a real store uses local prices
};
struct StorePurchase {
    std::string productId;
    std::string transactionId;  // stays the same if the purchase is delivered again
    std::string note = {};      // as the game passed it to `BuyProduct`
    std::int64_t boughtAt = 0;  // milliseconds since 1970
    bool isRestored = false;    // the game has confirmed it before, perhaps in an earlier installation
};
struct StoreListener {
    std::function<void()> started;
    std::function<void(const std::string& reason)> startFailed;
    std::function<void(const StorePurchase&)> purchased;
    std::function<void(const std::string& productId, const std::string& reason)> purchaseFailed;
};
constexpr const char* userCancelled = "UserCancelled";  // the reason if the player cancelled

void StartStore(std::vector<StoreProduct> products, StoreListener listener);
std::string GetStorePrice(const std::string& productId);  // "$9.99"; empty for an unknown product
// Lets the store ask the player to pay. The store keeps the note with the purchase.
void BuyProduct(const std::string& productId, const std::string& note = "");

// Call this once the game has granted the purchase. Until then, the store delivers it again at every start.
void ConfirmPurchase(const std::string& transactionId);
// Makes the store deliver all purchases again, except consumable products.
void RestorePurchases(ServiceAnswer answer = {});

// --- The stand-in's side: a real store brings its own dialog ---

// The product that the player is being asked about, or nothing.
const std::string& GetProductOnScreen();
void PayForProductOnScreen();
void CancelProductOnScreen();
// Acts like a store that has lost the game's confirmations.
void DeliverAllPurchasesAgain();
