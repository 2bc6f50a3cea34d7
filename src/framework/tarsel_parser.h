#pragma once

#include <string_view>

// Reads values out of saves and server replies. What cannot be read gives the default and an error in the log
// that names the value by `inputID`.
struct TarselParser {
    static int TryParseInt(std::string_view inputID, std::string_view input, int defaultValue);
    static float TryParseFloat(std::string_view inputID, std::string_view input, float defaultValue);
    static bool TryParseBool(std::string_view inputID, std::string_view input, bool defaultValue);
};
