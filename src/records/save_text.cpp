#include "records/save_text.h"

#include <charconv>

#include "framework/number_text.h"

std::optional<std::string_view> CutPiece(std::string_view& text, char separator) {
    const std::size_t end = text.find(separator);
    if (end == std::string_view::npos) return {};
    const std::string_view piece = text.substr(0, end);
    text.remove_prefix(end + 1);
    return piece;
}

SaveGroups::SaveGroups(std::string_view text) {
    while (count < saveGroupCount) {
        const std::optional<std::string_view> group = CutPiece(text, groupsSeparator);
        if (!group) break;
        texts[count++] = *group;
    }
}

std::string_view GetAttribute(std::string_view element, int index) {
    std::optional<std::string_view> attribute;
    do {
        attribute = CutPiece(element, attributesSeparator);
    } while (attribute && index-- > 0);
    return attribute.value_or("");
}

std::optional<DateTime> GetSaveTime(const SaveGroups& save) {
    return TarselDateTimeParser::CreateDateTimeFromString(GetAttribute(save[SaveGroup::DatetimeUTCnow], 0));
}

bool IsSaveText(std::string_view text) {
    const SaveGroups groups(text);
    int seed = 0;
    return groups.count > 0 && ReadInt(GetAttribute(groups[SaveGroup::Seed], 0), seed);
}

SaveTextWriter& SaveTextWriter::Add(std::string_view attribute) {
    char* out = MakeRoom(attribute.size() + 1);
    for (const char c : attribute) {
        if (c != attributesSeparator && c != elementsSeparator && c != groupsSeparator) *out++ = c;
    }
    return Close(attributesSeparator, out);
}

SaveTextWriter& SaveTextWriter::Add(int attribute) {
    constexpr std::size_t mostDigits = 11;
    char* out = MakeRoom(mostDigits + 1);
    return Close(attributesSeparator, std::to_chars(out, out + mostDigits, attribute).ptr);
}
