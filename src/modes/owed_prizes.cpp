#include "modes/owed_prizes.h"

#include <algorithm>
#include <string>
#include <string_view>

#include "framework/number_text.h"
#include "platform/preferences.h"
#include "records/save_text.h"

namespace {

void Store(const char* key, const std::vector<int>& results) {
    std::string text;
    for (const int result : results) text += std::to_string(result) + attributesSeparator;
    preferences::SetWithSave(key, text);
}

}  // namespace

void OwedPrizes::Add(int result) const {
    std::vector<int> results = List();
    results.push_back(result);
    Store(key, results);
}

std::vector<int> OwedPrizes::List() const {
    const std::string text = preferences::GetText(key);
    std::string_view rest = text;
    std::vector<int> results;
    int result = 0;
    while (const auto piece = CutPiece(rest, attributesSeparator)) {
        if (ReadInt(*piece, result)) results.push_back(result);
    }
    return results;
}

void OwedPrizes::Settle(int result) const {
    std::vector<int> results = List();
    const auto paid = std::ranges::find(results, result);
    if (paid != results.end()) results.erase(paid);
    Store(key, results);
}
