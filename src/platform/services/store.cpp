#include "platform/services/store.h"

#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "platform/files.h"
#include "platform/log.h"
#include "platform/services/stand_in.h"
#include "platform/wall_clock.h"

namespace {

StandIn service("store");
std::vector<StoreProduct> products;
StoreListener listener;

// The store remembers every purchase of the account, whatever happens to the game's own data.
struct Sale {
    std::string productId, transactionId;
    bool isConfirmed = false;
};
std::vector<Sale> sales;

void ReadSales() {
    sales.clear();
    const auto file = nlohmann::json::parse(ReadFile(service.GetFile()).text, nullptr, false);
    if (!file.is_array()) return;
    try {
        for (const auto& sale : file) {
            sales.push_back({sale.at("product"), sale.at("transaction"), sale.at("confirmed")});
        }
    } catch (const nlohmann::json::exception& error) {
        LogError(fmt::format("{}: {}", service.GetFile(), error.what()));
    }
}

void WriteSales() {
    auto file = nlohmann::json::array();
    for (const Sale& sale : sales) {
        file.push_back({{"product", sale.productId},
                        {"transaction", sale.transactionId},
                        {"confirmed", sale.isConfirmed}});
    }
    WriteFile(service.GetFile(), file.dump(1));
}

const StoreProduct* FindProduct(const std::string& id) {
    const auto found = std::ranges::find(products, id, &StoreProduct::id);
    return found == products.end() ? nullptr : &*found;
}

void TellAgain(bool (*isWanted)(const Sale&)) {
    const std::vector<Sale> all = sales;  // a listener may confirm
    for (const Sale& sale : all) {
        if (isWanted(sale)) listener.purchased({sale.productId, sale.transactionId});
    }
}

}  // namespace

void StartStore(std::vector<StoreProduct> offered, StoreListener heard) {
    service.Answer([offered = std::move(offered), heard = std::move(heard)](const ServiceOutcome& outcome) {
        if (!outcome.IsCompleted()) return heard.startFailed(outcome.error);
        products = offered;
        listener = heard;
        ReadSales();
        listener.started();
        TellAgain([](const Sale& sale) { return !sale.isConfirmed; });
    });
}

std::string GetStorePrice(const std::string& productId) {
    const StoreProduct* product = FindProduct(productId);
    return product ? fmt::format("${:.2f}", product->priceInDollars) : "";
}

void BuyProduct(const std::string& productId) {
    service.Note("buy " + productId);
    service.Answer([productId](const ServiceOutcome& outcome) {
        if (!listener.purchaseFailed) return;
        if (!FindProduct(productId)) return listener.purchaseFailed(productId, "ProductUnavailable");
        if (!outcome.IsCompleted()) {
            const bool isCancelled = outcome.kind == ServiceOutcome::Kind::Cancelled;
            return listener.purchaseFailed(productId, isCancelled ? "UserCancelled" : outcome.error);
        }
        const std::string transactionId = fmt::format("{}-{}", GetWallTime(), sales.size() + 1);
        sales.push_back({productId, transactionId});
        WriteSales();
        listener.purchased({productId, transactionId});
    });
}

void ConfirmPurchase(const std::string& transactionId) {
    const auto sale = std::ranges::find(sales, transactionId, &Sale::transactionId);
    if (sale == sales.end()) return;
    sale->isConfirmed = true;
    WriteSales();
}

void RestorePurchases() {
    service.Answer([](const ServiceOutcome& outcome) {
        if (!outcome.IsCompleted() || !listener.purchased) return;
        TellAgain([](const Sale& sale) {
            const StoreProduct* product = FindProduct(sale.productId);
            return product && product->kind != StoreProduct::Kind::Consumable;
        });
    });
}
