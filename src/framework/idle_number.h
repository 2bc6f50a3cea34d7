#pragma once

#include <string>
#include <string_view>

// The number for all that can outgrow an int: damage, health, gold, power. `value` times 1000 to the power of
// `exponent`, with about seven digits; 1,234,567 is 1.234567 at exponent 2 and reads 1.23B.
//
//     IdleNumber damage = attack * IdleNumber::CreateIdleNumberFrom(1.5f);
//     if ((life - damage).value <= 0) Die();
//
// To know whether something is zero or below, look at `value`, never compare with a zero: a zero may carry an
// exponent, and then counts as more than 999. All results are in normal form: exponent 0, or 1 <= value <
// 1000. Negative numbers are not shortened.
struct IdleNumber {
    float value = 0;
    int exponent = 0;

    // The way in for ints and floats.
    static IdleNumber CreateIdleNumberFrom(float value, int exponent = 0);
    static IdleNumber NormalizeNumber(IdleNumber number);
    void ResetValues() { *this = {}; }

    // Below zero, 0 or above, like all comparisons here: larger exponents first, then larger values.
    int CompareTo(IdleNumber other) const;
    // Infinite from about 340 at exponent 12.
    double ToDouble() const;
    // As screens show it: no fraction below a thousand, halves to the even neighbour.
    IdleNumber ToWhole() const;

    // "1.23B": two decimals at most, and the exponent in letters: A for thousands, Z, AA, AB...
    std::string ToString() const;
    std::string ToPercent() const { return ToString() + "%"; }
    static std::string FormatNumber(IdleNumber number) { return number.ToString(); }
    static std::string TranslateNumberToString(int exponent);
    // Zero, and an error in the log, when the text is no number. All its letters make the exponent.
    static IdleNumber TransformStringToIdleNumber(std::string_view text);

    // The same without the log, and a text that keeps every digit: for content files.
    bool ReadText(std::string_view text);
    std::string WriteText() const;
};

IdleNumber operator+(IdleNumber left, IdleNumber right);
IdleNumber operator-(IdleNumber left, IdleNumber right);
IdleNumber operator*(IdleNumber left, IdleNumber right);
IdleNumber operator/(IdleNumber left, IdleNumber right);  // zero when divided by zero

inline bool operator<(IdleNumber left, IdleNumber right) { return left.CompareTo(right) < 0; }
inline bool operator>(IdleNumber left, IdleNumber right) { return left.CompareTo(right) > 0; }
inline bool operator<=(IdleNumber left, IdleNumber right) { return left.CompareTo(right) <= 0; }
inline bool operator>=(IdleNumber left, IdleNumber right) { return left.CompareTo(right) >= 0; }

// Short ways in, for rules: `attack * Big(2) * Percent(bonus)`. `Big` takes what a float cannot hold, too.
IdleNumber Big(double number);
// 150 becomes 1.5.
IdleNumber Percent(IdleNumber hundredths);
inline IdleNumber Percent(double hundredths) { return Percent(Big(hundredths)); }
