#include "framework/tarsel_parser.h"

#include <fmt/format.h>

#include "framework/number_text.h"
#include "framework/server_session.h"
#include "platform/fingerprint.h"
#include "platform/log.h"

namespace {

bool ReadBool(std::string_view text, bool& value) {
    std::string word(Trim(text));
    for (char& letter : word) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    if (word != "true" && word != "false") return false;
    value = word == "true";
    return true;
}

template <class Value>
Value Parse(bool (*read)(std::string_view, Value&), std::string_view type, std::string_view inputID,
            std::string_view input, Value value, std::string_view defaultText) {
    if (!input.empty() && read(input, value)) return value;
    const std::string applied = fmt::format("<color=green>Applied value: {}</color>", defaultText);
    const std::string user = Fingerprint(GetServerSession().userID);
    LogError(input.empty()
                 ? fmt::format("{} - <color=red>[Tarsel Parser]</color> NULL or EMPTY received from ID:{} to "
                               "<color=yellow>[{}]</color> {}",
                               user, inputID, type, applied)
                 : fmt::format(
                       "{} - <color=red>[Tarsel Parser]</color> Failed to Parse ID:{} to "
                       "<color=yellow>[{}]</color>. Error: <color=magenta>'{}'</color> Input string was not "
                       "in a correct format. {}",
                       user, inputID, type, input, applied));
    return value;
}

}  // namespace

int TarselParser::TryParseInt(std::string_view inputID, std::string_view input, int defaultValue) {
    return Parse(ReadInt, "int", inputID, input, defaultValue, std::to_string(defaultValue));
}

float TarselParser::TryParseFloat(std::string_view inputID, std::string_view input, float defaultValue) {
    return Parse(ReadFloat, "float", inputID, input, defaultValue, fmt::format("{}", defaultValue));
}

bool TarselParser::TryParseBool(std::string_view inputID, std::string_view input, bool defaultValue) {
    return Parse(ReadBool, "bool", inputID, input, defaultValue, defaultValue ? "True" : "False");
}
