#include "modes/owed_prizes.h"

#include <fmt/format.h>

#include <string>
#include <string_view>

#include "framework/number_text.h"
#include "platform/preferences.h"
#include "records/save_text.h"

void OwedPrizes::Add(int result) const {
    preferences::SetWithSave(key,
                             fmt::format("{}{}{}", preferences::GetText(key), result, attributesSeparator));
}

std::optional<int> OwedPrizes::FindOldest() const {
    const std::string text = preferences::GetText(key);
    std::string_view rest = text;
    int result = 0;
    if (!ReadInt(CutPiece(rest, attributesSeparator).value_or(""), result)) return {};
    return result;
}

void OwedPrizes::Settle() const {
    const std::string text = preferences::GetText(key);
    std::string_view rest = text;
    CutPiece(rest, attributesSeparator);
    preferences::SetWithSave(key, std::string(rest));
}

// Not with a save: the failure may have ended all saving.
void OwedPrizes::GiveUp() const { preferences::Delete(key); }
