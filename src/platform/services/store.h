#pragma once

#include <cstdint>

#include "platform/services/service.h"

// Sells for real money.

struct StoreProduct {
    // A real store renews a subscription by itself, and charges for it. The season pass and the year without
    // videos must not do that: connect them to a kind that ends by itself, can be bought again, and is
    // restored until then.
    enum class Kind {
        Consumable,     // sold again and again, and never restored
        NonConsumable,  // sold once for ever
        Subscription,   // lasts for a time, and is sold again behind it
    };
    std::string id;
    Kind kind = Kind::Consumable;
    double priceInDollars = 0;  // the stand-in asks the list price; a real store knows the local one
};
struct StorePurchase {
    std::string productId;
    std::string transactionId;  // the same when a purchase is told again
    std::string note = {};      // as the game gave it to `BuyProduct`
    std::int64_t boughtAt = 0;  // milliseconds since 1970
    bool isRestored = false;    // the game has confirmed it before, perhaps in an earlier installation
};
struct StoreListener {
    std::function<void()> started;
    std::function<void(const std::string& reason)> startFailed;
    std::function<void(const StorePurchase&)> purchased;
    std::function<void(const std::string& productId, const std::string& reason)> purchaseFailed;
};
constexpr const char* userCancelled = "UserCancelled";  // the reason when the player turned away

void StartStore(std::vector<StoreProduct> products, StoreListener listener);
std::string GetStorePrice(const std::string& productId);  // "$9.99"; empty for what the store does not know
// The store asks the player, and keeps the note with the purchase.
void BuyProduct(const std::string& productId, const std::string& note = "");

// The game has granted what was paid for. Until then, every start of the store tells the purchase again.
void ConfirmPurchase(const std::string& transactionId);
// Tells again what was bought for ever.
void RestorePurchases(ServiceAnswer answer = {});

// --- The stand-in's side: a real store brings its own dialog ---

// The product that the player is being asked about, or nothing.
const std::string& GetProductOnScreen();
void PayForProductOnScreen();
void CancelProductOnScreen();
// As a store does that has lost the game's confirmations.
void DeliverAllPurchasesAgain();
