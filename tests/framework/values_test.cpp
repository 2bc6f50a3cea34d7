#include <gtest/gtest.h>

#include <algorithm>
#include <climits>

#include "engine/random.h"
#include "framework/date_time.h"
#include "framework/seed_rng.h"
#include "framework/server_session.h"
#include "framework/string_formatter.h"
#include "framework/tarsel_parser.h"
#include "framework/variables_validation_manager.h"
#include "platform/log.h"

namespace {

DateTime At(const char* text) { return TarselDateTimeParser::CreateDateTimeFromString(text).value(); }

TEST(DateTime, IsReadFromOneFormOfTextOnly) {
    const auto date =
        DateTime::From({.year = 2025, .month = 3, .day = 7, .hour = 14, .minute = 5, .second = 9});
    EXPECT_EQ(TarselDateTimeParser::CreateStringFromDateTime(*date), "03/07/2025 14:05:09");
    for (const char* text : {"01/01/0001 00:00:00", "02/29/2024 23:59:59", "12/31/9999 23:59:59"}) {
        EXPECT_EQ(TarselDateTimeParser::CreateStringFromDateTime(At(text)), text);
    }
    for (const char* text :
         {"", "02/30/2025 00:00:00", "02/29/2025 00:00:00", "13/01/2025 00:00:00", "1/1/2025 00:00:00",
          "01/01/2025 24:00:00", "01/01/2025 00:60:00", "01/01/2025T00:00:00", "01/01/0000 00:00:00",
          "01/01/2025 00:00:00 ", "-1/01/2025 00:00:00", "<html>404</html>..."}) {
        EXPECT_FALSE(TarselDateTimeParser::CreateDateTimeFromString(text)) << text;
    }
}

TEST(DateTime, CountsDaysAndStopsAtBothEnds) {
    const DateTime newYear = At("01/01/2025 00:00:05");
    EXPECT_EQ(newYear - 6, At("12/31/2024 23:59:59"));
    EXPECT_EQ(newYear.GetDay() + 59 * DateTime::secondsPerDay, At("03/01/2025 00:00:00"));
    EXPECT_EQ(At("01/02/2025 00:00:00") - newYear, DateTime::secondsPerDay - 5);
    EXPECT_EQ(newYear.GetDayOfWeek(), 3);
    EXPECT_EQ(DateTime() - DateTime::secondsPerDay, DateTime());
    EXPECT_EQ(newYear + LLONG_MAX, At("12/31/9999 23:59:59"));
    EXPECT_EQ(newYear - LLONG_MIN, At("12/31/9999 23:59:59"));

    const DateTime unix = DateTime::FromUnixMilliseconds(1735689605999);
    EXPECT_EQ(unix, newYear);
    EXPECT_EQ(unix.ToUnixMilliseconds(), 1735689605000);
    EXPECT_EQ(DateTime::FromUnixMilliseconds(LLONG_MIN), DateTime());
}

TEST(TarselParser, BadInputGivesTheDefaultAndNamesTheValue) {
    GetServerSession().userID = "player7";
    EXPECT_EQ(TarselParser::TryParseInt("Seed", "-12", 7), -12);
    EXPECT_EQ(TarselParser::TryParseFloat("Share", "1,234.5", 7), 1234.5f);
    EXPECT_TRUE(TarselParser::TryParseBool("Open", " true ", false));

    const int errors = CountLoggedErrors();
    EXPECT_EQ(TarselParser::TryParseInt("Seed", "", 0), 0);
    EXPECT_EQ(GetLastLoggedError(),
              "11016913499188494005 - [Tarsel Parser] NULL or EMPTY received from ID:Seed to [int] Applied "
              "value: 0");
    EXPECT_EQ(TarselParser::TryParseInt("Seed", "12a", 7), 7);
    EXPECT_TRUE(GetLastLoggedError().find("Failed to Parse ID:Seed to [int]. Error: '12a'") !=
                std::string::npos);
    EXPECT_EQ(TarselParser::TryParseInt("Seed", "-2147483649", 7), 7);
    EXPECT_EQ(TarselParser::TryParseFloat("Share", "1e999", 0.5f), 0.5f);
    EXPECT_FALSE(TarselParser::TryParseBool("Open", "t rue", false));
    EXPECT_TRUE(TarselParser::TryParseBool("Open", "1", true));
    EXPECT_TRUE(GetLastLoggedError().ends_with("Applied value: True"));
    EXPECT_EQ(CountLoggedErrors() - errors, 6);
    GetServerSession() = {};
}

TEST(StringFormatter, ShortensAmounts) {
    const std::pair<double, const char*> cases[] = {
        {0, "0"},        {999, "999"},         {999.5, "1000"},       {1000, "1000"},    {1000.1, "1.00K"},
        {1500, "1.50K"}, {999999, "1000.00K"}, {1000000, "1000.00K"}, {2500000, "2.50M"}};
    for (const auto& [value, text] : cases) EXPECT_EQ(StringFormatter::StringifyAmount(value), text);
}

TEST(SeedRng, DrawsTheSequenceOfItsSeed) {
    // The known results of this method for the seeds 0 and 42.
    SeedRng zero(0), other(42);
    for (const int expected : {1559595546, 1755192844, 1649316166, 1198642031}) {
        EXPECT_EQ(zero.Next(0, INT_MAX), expected);
    }
    for (const int expected : {66, 14, 12, 52, 16}) EXPECT_EQ(other.Next(0, 100), expected);

    SeedRng plus(5), minus(-5), lowest(INT_MIN);
    for (int i = 0; i < 1000; ++i) {
        EXPECT_EQ(plus.Next(-10, 10), minus.Next(-10, 10));
        const int wide = lowest.Next(INT_MIN, INT_MAX);
        EXPECT_LT(wide, INT_MAX);
    }
    EXPECT_EQ(plus.Next(3, 3), 3);
}

TEST(VariablesValidationManager, ReachesBothEnds) {
    VariablesValidationManager manager;
    EXPECT_EQ(manager.GetRandomIntValue(5, 5), 5);
    int highestUnseeded = 0;
    for (int i = 0; i < 1000; ++i)
        highestUnseeded = std::max(highestUnseeded, manager.GetRandomIntValue(0, 2));
    EXPECT_EQ(highestUnseeded, 2);

    manager.SetSeed(-77);
    EXPECT_EQ(manager.GetSeedString(), "-77");
    int lowest = INT_MAX, highest = INT_MIN;
    std::vector<int> first;
    for (int i = 0; i < 1000; ++i) {
        first.push_back(manager.GetRandomIntValue(10, 0));
        lowest = std::min(lowest, first.back());
        highest = std::max(highest, first.back());
    }
    EXPECT_EQ(lowest, 0);
    EXPECT_EQ(highest, 10);
    EXPECT_EQ(manager.GetRandomIntValue(5, 5), 5);
    for (int i = 0; i < 100; ++i) manager.GetRandomIntValue(INT_MIN, INT_MAX);

    manager.SetSeed(42);  // draws 66 and 14 from 0 to 99
    for (const int expected : {660, 140}) EXPECT_EQ(manager.GetRandomIntValue(0, 990), expected);

    manager.SetSeed(-77);
    for (const int value : first) EXPECT_EQ(manager.GetRandomIntValue(10, 0), value);
}

TEST(Random, EqualSeedsGiveEqualNumbersWithinTheirRange) {
    auto draw = [] {
        SeedRandom(9);
        std::vector<float> drawn;
        for (int i = 0; i < 1000; ++i) {
            drawn.push_back(static_cast<float>(RandomInt(-3, 4)));
            drawn.push_back(RandomFloat(-1, 1));
            EXPECT_TRUE(drawn[2 * i] >= -3 && drawn[2 * i] < 4 && std::abs(drawn[2 * i + 1]) <= 1);
        }
        return drawn;
    };
    EXPECT_EQ(draw(), draw());
    EXPECT_EQ(RandomInt(4, 4), 4);
}

}  // namespace
