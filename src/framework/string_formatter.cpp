#include "framework/string_formatter.h"

#include "framework/number_text.h"

std::string StringFormatter::StringifyAmount(double value) {
    if (value > 1000000) return WriteFixed(value / 1000000, 2) + "M";
    if (value > 1000) return WriteFixed(value / 1000, 2) + "K";
    return WriteFixed(value, 0);
}

std::string FillIn(std::string pattern, std::string_view text) {
    constexpr std::string_view gap = "{0}";
    for (std::size_t at = 0; (at = pattern.find(gap, at)) != std::string::npos; at += text.size()) {
        pattern.replace(at, gap.size(), text);
    }
    return pattern;
}
