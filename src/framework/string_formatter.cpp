#include "framework/string_formatter.h"

#include "framework/number_text.h"

std::string StringFormatter::StringifyAmount(double value) {
    if (value > 1000000) return WriteFixed(value / 1000000, 2) + "M";
    if (value > 1000) return WriteFixed(value / 1000, 2) + "K";
    return WriteFixed(value, 0);
}

namespace {

std::string Replace(std::string pattern, std::string_view mark, std::string_view text) {
    for (std::size_t at = 0; (at = pattern.find(mark, at)) != std::string::npos; at += text.size()) {
        pattern.replace(at, mark.size(), text);
    }
    return pattern;
}

}  // namespace

std::string FillIn(std::string pattern, std::string_view text) {
    return Replace(std::move(pattern), "{0}", text);
}

std::string FillIn(std::string pattern, std::string_view first, std::string_view second) {
    return Replace(FillIn(std::move(pattern), first), "{1}", second);
}
