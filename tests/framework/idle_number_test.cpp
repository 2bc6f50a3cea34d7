#include "framework/idle_number.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>
#include <random>

#include "framework/number_text.h"

namespace {

constexpr float infinity = std::numeric_limits<float>::infinity();

IdleNumber Make(float value, int exponent = 0) { return IdleNumber::CreateIdleNumberFrom(value, exponent); }

TEST(IdleNumber, APercentageIsTheNumbersOwnText) {
    EXPECT_EQ(Big(12.5).ToPercent(), "12.5%");
    EXPECT_EQ(Big(1170).ToPercent(), "1.17A%");
}

TEST(IdleNumber, Arithmetic) {
    const IdleNumber cancelled = IdleNumber{5, 3} + IdleNumber{-5, 3};
    const struct {
        IdleNumber result;
        float value;
        int exponent;
        const char* text;
    } cases[] = {
        {Make(1234567), 1.234567f, 2, "1.23B"},
        {Make(1000), 1, 1, "1A"},
        {Make(-5000), -5, 1, "-5A"},
        {IdleNumber::NormalizeNumber({-5000, 0}), -5000, 0, "-5000"},
        {IdleNumber::NormalizeNumber({5, -1}), 0.005f, 0, "0.01"},
        {IdleNumber{1.5f, 1} + IdleNumber{500, 0}, 2, 1, "2A"},
        {IdleNumber{2, 1} - IdleNumber{2, 1}, 0, 0, "0"},
        {IdleNumber{5, 0} - IdleNumber{7, 0}, -2, 0, "-2"},
        {IdleNumber{1.5f, 2} * IdleNumber{2, 1}, 3, 3, "3C"},
        {IdleNumber{1, 1} / IdleNumber{4, 0}, 250, 0, "250"},
        {IdleNumber{3, 0} / IdleNumber{2, 1}, 0.0015f, 0, "0"},
        {IdleNumber{1, 2} - IdleNumber{1, 0}, 999.999f, 1, "1000A"},
        {IdleNumber{999.9f, 1} + IdleNumber{0.2f, 1}, 1.0001f, 2, "1B"},
        {IdleNumber{1, 3} + IdleNumber{1, 0}, 1, 3, "1C"},
        {cancelled, 0, 3, "0C"},
        {IdleNumber{12.5f, 0}.ToWhole(), 12, 0, "12"},
        {IdleNumber{999.5f, 0}.ToWhole(), 1, 1, "1A"},
        {IdleNumber{1.5f, 1}.ToWhole(), 1.5f, 1, "1.5A"},
        // Extreme values must not cause endless loops:
        {IdleNumber{5, 1} / IdleNumber{0, 7}, 0, 0, "0"},
        {Make(infinity), infinity, 0, "∞"},
        {IdleNumber::NormalizeNumber({infinity, -2000000000}), infinity, 0, "∞"},
        {IdleNumber::NormalizeNumber({7, -2147483647}), 0, 0, "0"},
        {IdleNumber{2, 2147483647} * IdleNumber{3, 2147483647}, 6, 2147483647, "6FXSHRXW"},
    };
    for (const auto& [result, value, exponent, text] : cases) {
        EXPECT_FLOAT_EQ(result.value, value) << text;
        EXPECT_EQ(result.exponent, exponent) << text;
        EXPECT_EQ(result.ToString(), text);
    }
    EXPECT_TRUE(std::isnan(Make(NAN).value));
    EXPECT_EQ((IdleNumber{0, 20}.ToDouble()), 0);
    EXPECT_EQ((IdleNumber{1, 13}.ToDouble()), infinity);
}

TEST(IdleNumber, Order) {
    EXPECT_GT((IdleNumber{1, 1}), (IdleNumber{999, 0}));
    EXPECT_LT((IdleNumber{1500, 0}), (IdleNumber{1, 1}));  // not in normal form
    EXPECT_GT((IdleNumber{0, 3}), (IdleNumber{999, 0}));
    EXPECT_LE((IdleNumber{2, 1}), (IdleNumber{2, 1}));
    EXPECT_LT((IdleNumber{NAN, 0}), (IdleNumber{-infinity, 0}));
    EXPECT_EQ((IdleNumber{NAN, 0}).CompareTo({NAN, 0}), 0);
}

TEST(IdleNumber, Text) {
    const std::pair<int, const char*> letters[] = {{0, ""},    {1, "A"},   {26, "Z"},   {27, "AA"},
                                                   {52, "AZ"}, {53, "BA"}, {702, "ZZ"}, {703, "AAA"}};
    for (const auto& [exponent, text] : letters) {
        EXPECT_EQ(IdleNumber::TranslateNumberToString(exponent), text);
    }

    const struct {
        const char* text;
        float value;
        int exponent;
    } readable[] = {{"1.5B", 1.5f, 2}, {"2b", 2, 2}, {"12,345", 12.345f, 1}, {"1,5", 15, 0}, {"1AA", 1, 27},
                    {"1A5", 15, 1},    {"", 0, 0}};
    for (const auto& [text, value, exponent] : readable) {
        const IdleNumber number = IdleNumber::TransformStringToIdleNumber(text);
        EXPECT_FLOAT_EQ(number.value, value) << text;
        EXPECT_EQ(number.exponent, exponent) << text;
    }
    for (const char* text : {"1 A", "-5", "1.2.3", "5ZZZZZZZZZZZZZZZZZZZZ", "1~2", "é"}) {
        IdleNumber number = {7, 0};
        EXPECT_FALSE(number.ReadText(text)) << text;
        EXPECT_EQ(number.value, 7);
    }
}

// Doubles keep more than twice as many digits, so they serve as exact results here.
TEST(IdleNumber, StaysCloseToExactArithmetic) {
    std::mt19937 random(7);
    auto roll = [&] {
        const float digits = std::uniform_real_distribution<float>(1, 999)(random);
        return IdleNumber{digits, std::uniform_int_distribution(0, 5)(random)};
    };
    auto exact = [](IdleNumber number) { return number.value * std::pow(1000.0, number.exponent); };
    auto expectNear = [&](IdleNumber result, double wanted, double size) {
        EXPECT_NEAR(exact(result), wanted, size * 1e-6);
        const bool isNormal =
            result.exponent == 0 || result.value <= 0 || (result.value >= 1 && result.value < 1000);
        EXPECT_TRUE(isNormal) << result.value << " at " << result.exponent;
    };
    for (int i = 0; i < 20000; ++i) {
        const IdleNumber left = roll(), right = roll();
        const double a = exact(left), b = exact(right);
        expectNear(left + right, a + b, a + b);
        expectNear(left - right, a - b, a + b);
        expectNear(left * right, a * b, a * b);
        expectNear(left / right, a / b, a / b);
        EXPECT_EQ(left < right, a < b);

        IdleNumber again;
        EXPECT_TRUE(again.ReadText(left.WriteText()));
        EXPECT_EQ(again.CompareTo(left), 0) << left.WriteText();
        EXPECT_TRUE(again.ReadText(left.ToString()));
        expectNear(again, a, a * 5000);  // the text has two decimals: from 1 on, it is off by up to 0.005
    }
}

TEST(NumberText, RoundsTheDigitsThatAFloatKeeps) {
    const std::pair<float, const char*> floats[] = {{0, "0"},
                                                    {0.5f, "0.5"},
                                                    {0.1f, "0.1"},
                                                    {0.005f, "0.01"},
                                                    {0.0049f, "0"},
                                                    {-0.001f, "0"},
                                                    {-1.25f, "-1.25"},
                                                    {2.675f, "2.68"},
                                                    {1.005f, "1.01"},
                                                    {999.995f, "1000"},
                                                    {1234.567f, "1234.57"},
                                                    {1234567.9f, "1234568"},
                                                    {123456789.f, "123456800"},
                                                    {1e-30f, "0"},
                                                    {100, "100"}};
    for (const auto& [value, text] : floats) EXPECT_EQ(WriteFloat(value), text);
    EXPECT_EQ(WriteFixed(1.5, 2), "1.50");
    EXPECT_EQ(WriteFixed(0.004, 2), "0.00");
    EXPECT_EQ(WriteFixed(999.5, 0), "1000");
    EXPECT_EQ(WriteFixed(-12.345, 2), "-12.35");
    EXPECT_EQ(WriteFixed(1e20, 2), "100000000000000000000.00");

    const std::pair<const char*, float> readable[] = {
        {"1,234.5", 1234.5f}, {" 0.5 ", 0.5f}, {"+3", 3}, {"-1e2", -100}};
    for (const auto& [text, wanted] : readable) {
        float value = 0;
        EXPECT_TRUE(ReadFloat(text, value)) << text;
        EXPECT_EQ(value, wanted);
    }
    for (const char* text : {"", " ", "1e99", "nan", "inf", "12a", "1.5,0", "+-3", "--3"}) {
        float value = 7;
        EXPECT_FALSE(ReadFloat(text, value)) << text;
        EXPECT_EQ(value, 7);
    }
}

}  // namespace
