#include "framework/number_text.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdint>

namespace {

constexpr int floatDigits = 7, doubleDigits = 15;

// `number` has `places` decimals: 1234567 with 4 places is 123.4567. Rounds it to `decimals`, with halves
// away from zero.
std::string WriteDigits(std::int64_t number, int places, int decimals, bool isNegative) {
    for (; places > decimals + 1; --places) number /= 10;
    if (places > decimals) {
        number = (number + 5) / 10;
        --places;
    }
    std::string text = std::to_string(number);
    for (; places < 0; ++places) text += '0';
    if (number == 0) text = "0";
    if (static_cast<int>(text.size()) <= places) text.insert(0, places + 1 - text.size(), '0');
    if (decimals > 0) {
        text.insert(text.size() - places, ".");
        text.append(decimals - places, '0');
    }
    return isNegative && number != 0 ? "-" + text : text;
}

// Rounds to `digits` significant digits, and then to `decimals`.
std::string WriteRounded(double value, int digits, int decimals) {
    if (std::isnan(value)) return WriteRounded(0, digits, decimals);
    if (std::isinf(value)) return value < 0 ? "-∞" : "∞";

    std::string text = fmt::format("{:.{}e}", std::abs(value), digits - 1);  // 1.234567e+02
    const std::size_t mark = text.find('e');
    const int places = digits - 1 - std::stoi(text.substr(mark + 1));
    text.resize(mark);
    text.erase(1, 1);
    return WriteDigits(std::stoll(text), places, decimals, value < 0);
}

// A faster way to write floats of ordinary size, which formats no text first. Saves contain many of them.
std::string WriteCommonFloat(float value, int decimals) {
    double number = std::abs(value);
    int places = 0;
    for (; number < 1e6; number *= 10) ++places;  // exact, because a double has twice the digits of a float
    return WriteDigits(std::llrint(number), places, decimals, value < 0);
}

template <class Number>
bool ReadNumber(std::string_view text, Number& value) {
    Number read = 0;
    if (text.starts_with('+')) {
        text.remove_prefix(1);
        if (text.starts_with('-')) return false;
    }
    const char* end = text.data() + text.size();
    const auto [stop, failure] = std::from_chars(text.data(), end, read);
    if (failure != std::errc() || stop != end) return false;
    value = read;
    return true;
}

}  // namespace

std::string_view Trim(std::string_view text) {
    const std::size_t first = text.find_first_not_of(" \t\r\n");
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

std::string WriteFloat(float value) {
    constexpr float firstWithMoreDigits = 1e7f;
    if (std::abs(value) < firstWithMoreDigits && value == std::trunc(value))
        return std::to_string(static_cast<int>(value));
    const bool isCommon = std::abs(value) > 0.001f && std::abs(value) < 1e6f;
    std::string text = isCommon ? WriteCommonFloat(value, 2) : WriteRounded(value, floatDigits, 2);
    if (text.find('.') == std::string::npos) return text;
    text.resize(text.find_last_not_of('0') + 1);
    if (text.back() == '.') text.pop_back();
    return text;
}

std::string WriteFixed(double value, int decimals) { return WriteRounded(value, doubleDigits, decimals); }

bool ReadFloat(std::string_view text, float& value) {
    float read = 0;
    if (ReadNumber(text, read) && std::isfinite(read)) {
        value = read;
        return true;
    }
    text = Trim(text);
    std::string digits;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] != ',') {
            digits += text[i];
        } else if (digits.find('.') != std::string::npos) {
            return false;
        }
    }
    if (!ReadNumber(digits, read) || !std::isfinite(read)) return false;
    value = read;
    return true;
}

bool ReadInt(std::string_view text, int& value) {
    return ReadNumber(text, value) || ReadNumber(Trim(text), value);
}

bool ReadAmount(std::string_view text, float& amount) {
    float read = 0;
    if (!ReadFloat(text, read) || read < 0) return false;
    amount = std::min<float>(read, mostTold);
    return true;
}

bool ReadAmount(std::string_view text, int& amount) {
    int read = 0;
    if (!ReadInt(text, read) || read < 0) return false;
    amount = std::min(read, mostTold);
    return true;
}
