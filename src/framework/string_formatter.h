#pragma once

#include <string>
#include <string_view>

// Short texts for amounts: 999, 1.50K, 2.50M. No feature uses this yet: amounts that can grow so large are
// big numbers, which have their own letters (idle_number.h).
struct StringFormatter {
    static std::string StringifyAmount(double value);
};

// Puts `text` wherever `pattern` has a "{0}": "+{0} damage".
std::string FillIn(std::string pattern, std::string_view text);
// Also replaces "{1}", with `second`.
std::string FillIn(std::string pattern, std::string_view first, std::string_view second);
