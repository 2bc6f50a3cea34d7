#include "server/live_settings.h"

#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "platform/files.h"
#include "platform/log.h"
#include "platform/services/remote_configuration.h"
#include "platform/wall_clock.h"

namespace {

using Json = nlohmann::json;

struct LiveSettingsTest : testing::Test {
    const std::string file = testing::TempDir() + "live_settings_test.json";
    const Json shipped = Json::parse(ReadFile(shippedRemoteValues).text);
    const std::string ownSeasonEnd = "02/02/2026 00:00:00";
    Database database{Database::inMemory};

    void SetUp() override {
        UseWallClock([] { return 1767571200000; });  // 5 January 2026
        Change(shipped);
    }
    void TearDown() override { UseWallClock({}); }

    void Change(const Json& values) { ASSERT_TRUE(WriteFile(file, values.dump())); }
};

TEST_F(LiveSettingsTest, ATypingErrorIsLoggedAndTakesNoSeasonAway) {
    const struct {
        std::string name, value, logged, sent;  // nothing is logged for a value that the game can read
    } cases[] = {
        {"SeasonPass_LimitDate", "2027-02-01", "must be empty, or a date", ownSeasonEnd},
        {"SeasonPass_LimitDate", "02/01/2027 12:00:00", "", "02/01/2027 12:00:00"},
        // From here on, the last good value stays in force.
        {"SeasonPass_LimitDate", "02/30/2027 00:00:00", "must be empty, or a date", "02/01/2027 12:00:00"},
        {"SeasonPass_LimitDate", "", "", ownSeasonEnd},
        {"SeasonPass_LimitDate", "01/04/2026 00:00:00", "has passed", "01/04/2026 00:00:00"},
        {"Server_Url", "htps://game.example", "must be empty, or an address", ""},
        {"Server_Url", "https://game.example", "", "https://game.example"},
        {"Mine", "ture", "must be true or false", "ture"},
        {"Mine", "Yes", "", "Yes"},
        {"Mine", "false", "", "false"},
        {"Dungeon_Ads", "two", "must be a whole number", "two"},
        {"Dungeon_Ads", "2", "", "2"},
        {"Game_Version", "7.1", "must be a whole number", "7.1"},
        {"Game_Version", " 70", "is there a game that new", " 70"},  // the game skips the blank
        {"WorldBoss_PlatformConfiguration", "P1~assault", "must be a list", "P1~assault"},
        {"WorldBoss_PlatformConfiguration", "P1~haevy~|*", "must be a list", "P1~haevy~|*"},
        {"WorldBoss_PlatformConfiguration", "P1~medic~|P1~heavy~|*", "must be a list",
         "P1~medic~|P1~heavy~|*"},
        {"WorldBoss_PlatformConfiguration", "P5~medic~|P1~medic~|*", "", "P5~medic~|P1~medic~|*"},
        {"Mien", "true", "there is no setting", "true"},
    };
    LiveSettings settings(database, file);
    for (const auto& [name, value, logged, sent] : cases) {
        Json values = shipped;
        values[name] = value;
        Change(values);
        const int errors = CountLoggedErrors();
        EXPECT_EQ(Json::parse(settings.Write().value())[name], sent) << name << " " << value;
        EXPECT_EQ(CountLoggedErrors() - errors, logged.empty() ? 0 : 1) << name << " " << value;
        if (logged.empty()) continue;
        EXPECT_THAT(GetLastLoggedError(), testing::HasSubstr(fmt::format("\"{}\"", name)));
        EXPECT_THAT(GetLastLoggedError(), testing::HasSubstr(logged));
    }
}

TEST_F(LiveSettingsTest, FaultsAreLoggedAtTheStartAndOnceForEachChange) {
    int errors = CountLoggedErrors();
    const auto countNewErrors = [&] {
        return CountLoggedErrors() - std::exchange(errors, CountLoggedErrors());
    };
    LiveSettings(database, shippedRemoteValues);
    EXPECT_EQ(countNewErrors(), 0) << GetLastLoggedError();

    Json values = shipped;
    values.erase("Mine");
    Change(values);
    LiveSettings settings(database, file);
    EXPECT_EQ(countNewErrors(), 1);
    EXPECT_THAT(GetLastLoggedError(), testing::HasSubstr("\"Mine\" is missing"));
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(settings.Write());
    EXPECT_EQ(countNewErrors(), 0);

    ASSERT_TRUE(WriteFile(file, "{\n\"Mine\": true\n\"Mailbox\": true}"));
    for (int i = 0; i < 3; ++i) EXPECT_FALSE(settings.Write());
    EXPECT_EQ(countNewErrors(), 1);
    EXPECT_THAT(GetLastLoggedError(), testing::HasSubstr("line 3"));

    values = shipped;
    values["SeasonPass_LimitDate"] = "01/06/2026 00:00:00";
    values["Dev_SeasonPass_LimitDate"] = "01/07/2026 00:00:00";
    Change(values);
    EXPECT_TRUE(settings.Write());
    EXPECT_EQ(countNewErrors(), 0);
    static std::int64_t now;
    UseWallClock([] { return now; });
    for (const auto& [moment, name] : {std::pair(1767657600000, "\"SeasonPass"), {1767744000000, "\"Dev_"}}) {
        now = moment;
        for (int i = 0; i < 3; ++i) EXPECT_TRUE(settings.Write());
        EXPECT_EQ(countNewErrors(), 1);
        EXPECT_THAT(GetLastLoggedError(),
                    testing::AllOf(testing::HasSubstr(name), testing::HasSubstr("has passed")));
    }
}

}  // namespace
