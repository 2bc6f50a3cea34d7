#include "server/operator_reports.h"

#include <fmt/format.h>

#include <initializer_list>

#include "platform/fingerprint.h"
#include "records/save_text.h"

namespace {

constexpr int trackedValues = 10;

// Writes one line of a table. Players can send any text, so whatever could start a new cell or line becomes a
// space.
std::string WriteLine(std::initializer_list<std::string_view> cells) {
    std::string line;
    for (const std::string_view cell : cells) {
        if (!line.empty()) line += ',';
        if (cell.find_first_of("=+-@") == 0) line += ' ';  // or a spreadsheet would run it as a formula
        for (const char letter : cell) {
            const auto byte = static_cast<unsigned char>(letter);
            // Terminals also treat U+0080 to U+009F as control characters. Each of them is two bytes long.
            const bool endsLongControl = line.ends_with('\xC2') && byte < 0xA0;
            if (endsLongControl) line.pop_back();
            const bool isSeparator = byte == ',' || byte == ';';  // spreadsheets use one or the other
            line += endsLongControl || byte < ' ' || isSeparator || byte == '"' ? ' ' : letter;
        }
    }
    return line + '\n';
}

}  // namespace

std::string WritePlayerReport(const std::string& save) {
    const SaveGroups groups(save);
    std::string text;
    for (int i = 0; i < trackedValues; ++i) {
        text += fmt::format("{}~", GetAttribute(groups[SaveGroup::TrackeablePlayerVariables], i));
    }
    const std::string_view position = groups[SaveGroup::Difficulty];
    return text + fmt::format("{}~{}~{}", GetAttribute(position, 0), GetAttribute(position, 1),
                              GetAttribute(position, 2));
}

std::string WritePlayerLine(const UserRecords::Save& save) {
    const SaveGroups groups(save.text);
    const std::string_view position = groups[SaveGroup::Difficulty];
    return WriteLine({save.user, GetAttribute(groups[SaveGroup::PlayerName], 1), GetAttribute(position, 0),
                      GetAttribute(position, 1), GetAttribute(position, 2),
                      GetAttribute(groups[SaveGroup::TrackeablePlayerVariables], 1), Fingerprint(save.user)});
}

std::string WritePurchaseLines(const UserRecords::Save& save) {
    std::string text;
    std::string_view offers = SaveGroups(save.text)[SaveGroup::ShopData];
    while (const auto offer = CutPiece(offers, elementsSeparator)) {
        const std::string_view times = GetAttribute(*offer, 3);
        if (times == "0" || times.empty()) continue;
        text += WriteLine({save.user, GetAttribute(*offer, 0), times, Fingerprint(save.user)});
    }
    return text;
}
