#include "server/operator_reports.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/preferences.h"
#include "records/save_text.h"

namespace {

constexpr int trackedValues = 10;

std::string WritePosition(const SaveGroups& save, char separator) {
    const std::string_view position = save[SaveGroup::Difficulty];
    return fmt::format("{1}{0}{2}{0}{3}", separator, GetAttribute(position, 0), GetAttribute(position, 1),
                       GetAttribute(position, 2));
}

}  // namespace

std::string WritePlayerReport(const std::string& save) {
    const SaveGroups groups(save);
    std::string text;
    for (int i = 0; i < trackedValues; ++i) {
        text += fmt::format("{}~", GetAttribute(groups[SaveGroup::TrackeablePlayerVariables], i));
    }
    return text + WritePosition(groups, '~');
}

std::string WritePlayerLine(const UserRecords::Save& save) {
    const SaveGroups groups(save.text);
    std::string name(GetAttribute(groups[SaveGroup::PlayerName], 1));
    std::ranges::replace_if(name, [](unsigned char c) { return c < ' ' || c == ','; }, ' ');
    return fmt::format("{},{},{},{},{}\n", save.user, name, WritePosition(groups, ','),
                       GetAttribute(groups[SaveGroup::TrackeablePlayerVariables], 1), Fingerprint(save.user));
}

std::string WritePurchaseLines(const UserRecords::Save& save) {
    std::string text;
    std::string_view offers = SaveGroups(save.text)[SaveGroup::ShopData];
    while (const auto offer = CutPiece(offers, elementsSeparator)) {
        const std::string_view times = GetAttribute(*offer, 3);
        if (times == "0" || times.empty()) continue;
        text += fmt::format("{},{},{}\n", save.user, GetAttribute(*offer, 0), times);
    }
    return text;
}
