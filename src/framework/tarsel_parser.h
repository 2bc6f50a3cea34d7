#pragma once

#include <string_view>

// Reads values from saves and server replies. If a value cannot be read, returns the default and logs an
// error that names the value by its `inputID`.
struct TarselParser {
    static int TryParseInt(std::string_view inputID, std::string_view input, int defaultValue);
    static float TryParseFloat(std::string_view inputID, std::string_view input, float defaultValue);
    static bool TryParseBool(std::string_view inputID, std::string_view input, bool defaultValue);
};
