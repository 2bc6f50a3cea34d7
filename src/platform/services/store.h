#pragma once

#include "platform/services/service.h"

// Sells for real money.

struct StoreProduct {
    enum class Kind { Consumable, NonConsumable, Subscription };
    std::string id;
    Kind kind = Kind::Consumable;
    double priceInDollars = 0;  // the stand-in asks the list price; a real store knows the local one
};
struct StorePurchase {
    std::string productId;
    std::string transactionId;  // the same when a purchase is told again
};
struct StoreListener {
    std::function<void()> started;
    std::function<void(const std::string& reason)> startFailed;
    std::function<void(const StorePurchase&)> purchased;
    std::function<void(const std::string& productId, const std::string& reason)> purchaseFailed;
};

void StartStore(std::vector<StoreProduct> products, StoreListener listener);
std::string GetStorePrice(const std::string& productId);  // "$9.99"; empty for what the store does not know
void BuyProduct(const std::string& productId);

// The game has granted what was paid for. Until then, every start of the store tells the purchase again.
void ConfirmPurchase(const std::string& transactionId);
// Tells again what was bought for ever.
void RestorePurchases();
