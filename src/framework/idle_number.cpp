#include "framework/idle_number.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <limits>

#include "framework/number_text.h"
#include "platform/log.h"

namespace {

constexpr int highestExponent = std::numeric_limits<int>::max();

// 1000 to the power of `exponent`. A table, so that all devices compute the same.
float PowerOfThousand(std::int64_t exponent) {
    constexpr std::array powers = {1e0f,  1e3f,  1e6f,  1e9f,  1e12f, 1e15f, 1e18f,
                                   1e21f, 1e24f, 1e27f, 1e30f, 1e33f, 1e36f};
    if (exponent < static_cast<std::int64_t>(powers.size())) return powers[exponent];
    return std::numeric_limits<float>::infinity();
}

int ClampExponent(std::int64_t exponent) {
    return static_cast<int>(std::clamp<std::int64_t>(exponent, -highestExponent, highestExponent));
}

// Gives both values the larger exponent, and returns it.
int Align(IdleNumber& left, IdleNumber& right) {
    const std::int64_t difference = std::int64_t{left.exponent} - right.exponent;
    if (difference < 0) left.value /= PowerOfThousand(-difference);
    if (difference > 0) right.value /= PowerOfThousand(difference);
    return std::max(left.exponent, right.exponent);
}

}  // namespace

IdleNumber IdleNumber::CreateIdleNumberFrom(float value, int exponent) {
    if (std::abs(value) > 1000) {
        while (std::abs(value) >= 1000 && std::isfinite(value) && exponent < highestExponent) {
            value /= 1000;
            ++exponent;
        }
    }
    return NormalizeNumber({value, exponent});
}

// The loops stop early for values that no division changes: zero, infinity and not-a-number.
IdleNumber IdleNumber::NormalizeNumber(IdleNumber number) {
    auto& [value, exponent] = number;
    for (; exponent < 0 && value != 0 && std::isfinite(value); ++exponent) value /= 1000;
    exponent = std::max(exponent, 0);
    for (; value >= 1000 && std::isfinite(value) && exponent < highestExponent; ++exponent) value /= 1000;
    for (; exponent > 0 && value > 0 && value < 1; --exponent) value *= 1000;
    return number;
}

int IdleNumber::CompareTo(IdleNumber other) const {
    if (exponent != other.exponent) return exponent < other.exponent ? -1 : 1;
    if (value < other.value) return -1;
    if (value > other.value) return 1;
    // They are equal, or one of them is not-a-number, which is less than every number.
    return static_cast<int>(std::isnan(other.value)) - static_cast<int>(std::isnan(value));
}

double IdleNumber::ToDouble() const {
    if (value == 0) return 0;  // 0 times an infinite power would be not-a-number
    return exponent < 0 ? NormalizeNumber(*this).ToDouble() : value * PowerOfThousand(exponent);
}

// Normalises the result, because 999.6 becomes 1000, which has an exponent.
IdleNumber IdleNumber::ToWhole() const {
    return exponent == 0 ? NormalizeNumber({std::nearbyint(value), 0}) : *this;
}

IdleNumber operator+(IdleNumber left, IdleNumber right) {
    const int exponent = Align(left, right);
    return IdleNumber::NormalizeNumber({left.value + right.value, exponent});
}

IdleNumber operator-(IdleNumber left, IdleNumber right) {
    const int exponent = Align(left, right);
    const float difference = left.value - right.value;
    return IdleNumber::NormalizeNumber({difference, difference == 0 ? 0 : exponent});
}

IdleNumber operator*(IdleNumber left, IdleNumber right) {
    const std::int64_t exponent = std::int64_t{left.exponent} + right.exponent;
    return IdleNumber::NormalizeNumber({left.value * right.value, ClampExponent(exponent)});
}

IdleNumber operator/(IdleNumber left, IdleNumber right) {
    if (right.value == 0) return {};
    const std::int64_t exponent = std::int64_t{left.exponent} - right.exponent;
    return IdleNumber::NormalizeNumber({left.value / right.value, ClampExponent(exponent)});
}

// --- Text ---

std::string IdleNumber::ToString() const { return WriteFloat(value) + TranslateNumberToString(exponent); }

std::string IdleNumber::TranslateNumberToString(int exponent) {
    std::string letters;
    for (; exponent > 0; exponent = (exponent - 1) / 26) {
        letters += static_cast<char>('A' + (exponent - 1) % 26);
    }
    return {letters.rbegin(), letters.rend()};
}

IdleNumber IdleNumber::TransformStringToIdleNumber(std::string_view text) {
    IdleNumber number;
    if (!number.ReadText(text)) {
        LogError("Input contains non-letter and non-number characters: \"" + std::string(text) + "\"");
    }
    return number;
}

bool IdleNumber::ReadText(std::string_view text) {
    std::int64_t letters = 0;
    std::string digits = "0";
    for (const char character : text) {
        const char small = static_cast<char>(character | 0x20);
        if (small >= 'a' && small <= 'z') {
            letters = letters * 26 + (small - 'a' + 1);
            if (letters > highestExponent) return false;
        } else if ((character >= '0' && character <= '9') || character == '.' || character == ',') {
            digits += character;
        } else {
            return false;
        }
    }
    float read = 0;
    if (!ReadFloat(digits, read)) return false;
    *this = CreateIdleNumberFrom(read, static_cast<int>(letters));
    return true;
}

std::string IdleNumber::WriteText() const {
    const IdleNumber number = NormalizeNumber(*this);
    if (!std::isfinite(number.value)) return ToString();
    char digits[64];
    char* end = std::to_chars(digits, std::end(digits), number.value, std::chars_format::fixed).ptr;
    return std::string(digits, end) + TranslateNumberToString(number.exponent);
}

IdleNumber Big(double number) {
    constexpr double largestFloat = 1e36;
    int exponent = 0;
    for (; std::isfinite(number) && number > largestFloat; ++exponent) number /= 1000;
    return IdleNumber::CreateIdleNumberFrom(static_cast<float>(number), exponent);
}

IdleNumber Percent(IdleNumber hundredths) { return hundredths / Big(100); }
