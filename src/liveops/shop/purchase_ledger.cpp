#include "liveops/shop/purchase_ledger.h"

#include <algorithm>
#include <iomanip>
#include <sstream>

#include "platform/preferences.h"
#include "platform/services/store.h"
#include "records/liveops/shop.h"

namespace {

constexpr const char* ledgerKey = "PurchaseLedger";
constexpr std::size_t linesKept = 500;

struct Line {
    std::string transactionId, productId;
    int number = 0;  // 1 for the first purchase of its offer, 2 for the second ...
};

// Leaves out lines whose save was lost: the next purchase of that offer gets their number.
std::vector<Line> ReadGranted() {
    std::vector<Line> lines;
    std::istringstream text(preferences::GetText(ledgerKey));
    for (Line line; text >> std::quoted(line.transactionId) >> std::quoted(line.productId) >> line.number;) {
        const InAppPurchaseInstance* offer = FindProductOffer(line.productId);
        if (offer && offer->totalTimesBuyed >= line.number) lines.push_back(line);
    }
    return lines;
}

}  // namespace

namespace purchase_ledger {

bool IsGranted(const StorePurchase& purchase) {
    return std::ranges::count(ReadGranted(), purchase.transactionId, &Line::transactionId) > 0;
}

bool WriteAhead(const StorePurchase& purchase) {
    std::vector<Line> lines = ReadGranted();
    if (lines.size() >= linesKept) lines.erase(lines.begin());
    lines.push_back({purchase.transactionId, purchase.productId,
                     FindProductOffer(purchase.productId)->totalTimesBuyed + 1});
    std::ostringstream text;
    for (const auto& [transactionId, productId, number] : lines)
        text << std::quoted(transactionId) << ' ' << std::quoted(productId) << ' ' << number << '\n';
    preferences::SetText(ledgerKey, text.str());
    return preferences::FlushAndWait();
}

}  // namespace purchase_ledger
