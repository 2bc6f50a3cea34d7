#pragma once

#include <string>
#include <string_view>

// A number for everything that can outgrow an int: damage, health, gold, power. It is `value` times 1000 to
// the power of `exponent`, with about seven digits: 1,234,567 is 1.234567 with exponent 2, and is shown as
// 1.23B.
//
//     IdleNumber damage = attack * IdleNumber::CreateIdleNumberFrom(1.5f);
//     if ((life - damage).value <= 0) Die();
//
// To find out whether a number is zero or negative, check its `value`. Do not compare it with a zero: a zero
// may have an exponent, and then counts as more than 999. Results above zero are in normal form: exponent 0,
// or 1 <= value < 1000.
struct IdleNumber {
    float value = 0;
    int exponent = 0;

    // Creates a number from an int or a float.
    static IdleNumber CreateIdleNumberFrom(float value, int exponent = 0);
    static IdleNumber NormalizeNumber(IdleNumber number);
    void ResetValues() { *this = {}; }

    // Returns a negative number, 0 or a positive one. Like all comparisons here, it compares the exponents
    // first, and then the values.
    int CompareTo(IdleNumber other) const;
    // Returns infinity for numbers above about 3.4e38.
    double ToDouble() const;
    // Rounds numbers below a thousand to whole ones, and halves to the even neighbour. Larger numbers stay as
    // they are.
    IdleNumber ToWhole() const;

    // Returns text such as "1.23B": two decimals at most, and letters for the exponent: A for thousands, B to
    // Z, AA, AB...
    std::string ToString() const;
    std::string ToPercent() const { return ToString() + "%"; }
    static std::string FormatNumber(IdleNumber number) { return number.ToString(); }
    static std::string TranslateNumberToString(int exponent);
    // Returns zero and logs an error if the text is not a number. All letters in the text make up the
    // exponent.
    static IdleNumber TransformStringToIdleNumber(std::string_view text);

    // For `FieldList`: reads without logging errors, and writes every digit.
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

// Short forms for formulas: `attack * Big(2) * Percent(bonus)`. `Big` also takes numbers that are too large
// for a float.
IdleNumber Big(double number);
// 150 becomes 1.5.
IdleNumber Percent(IdleNumber hundredths);
inline IdleNumber Percent(double hundredths) { return Percent(Big(hundredths)); }
