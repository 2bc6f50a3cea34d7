#include "server/live_settings.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <iterator>
#include <nlohmann/json.hpp>
#include <regex>
#include <utility>
#include <vector>

#include "framework/date_time.h"
#include "framework/number_text.h"
#include "platform/application.h"
#include "platform/files.h"
#include "platform/log.h"
#include "platform/services/remote_configuration.h"
#include "platform/wall_clock.h"
#include "server/operators_file.h"

namespace {

constexpr int seasonDays = 28;

bool IsSwitch(const std::string& text) {
    return RemoteValue{text}.AsBool() || text == "false" || text == "0" || text == "no" || text == "off";
}
bool IsCount(const std::string& text) {
    int count = 0;
    return ReadInt(text, count) && count >= 0;
}
bool IsDate(const std::string& text) {
    return text.empty() || TarselDateTimeParser::CreateDateTimeFromString(text);
}
bool IsAddress(const std::string& text) {
    return text.empty() || text.starts_with("https://") || text.starts_with("http://");
}
bool IsListOfPlaces(const std::string& text) {
    // The part in the middle refuses a place that is named again later.
    static const std::regex list(R"(((P[1-5])~(?!.*\2)(assault|heavy|scout|medic)~\|)+\*)");
    return std::regex_match(text, list);
}

// All settings that the game reads, by what their values must be. The shipped file has each of them.
struct Kind {
    std::vector<std::string> names;
    const char* form;
    bool (*fits)(const std::string& text);
    bool keepsLast = false;  // if the value is missing or cannot be read, the one before it stays in force
};
const Kind kinds[] = {
    {{"Blessings",   "CharacterPack", "CharacterTab",       "DailyChallenge",
      "DailyLogin",  "DailyQuests",   "GameplayQuests",     "Mailbox",
      "MetaUITab",   "Mine",          "OfflineChest",       "Optimize_Button_Free",
      "PremiumPass", "Profile",       "ProgressionRewards", "Research",
      "Roulette",    "ShopTab",       "SocialTab",          "SpecialOpsTab",
      "SpeedX2"},
     "true or false",
     IsSwitch},
    {{"Game_Version", "Dungeon_Ads", "EnergyNER_Ads", "ExpShardsNER_Ads", "GemsNER_Ads", "PickaxesNER_Ads",
      "RefreshSOPS_Ads", "ShopGearSkillCompanion_Ads", "ShopTags_Ads"},
     "a whole number",
     IsCount},
    {{"WorldBoss_PlatformConfiguration"},
     "a list like \"P1~assault~|P2~medic~|*\", with P1 to P5 at most once, and assault, heavy, scout or "
     "medic",
     IsListOfPlaces},
    // A wrong address would keep every player out, and a wrong date could end a season that players paid for.
    {{"Server_Url"}, "empty, or an address like \"https://game.example\"", IsAddress, true},
    {{"SeasonPass_LimitDate", "Dev_SeasonPass_LimitDate"},
     "empty, or a date like \"02/25/2027 00:00:00\"",
     IsDate,
     true},
};

// Returns null for an unknown name.
const Kind* FindKind(const std::string& name) {
    const auto kind = std::ranges::find_if(
        kinds, [&](const Kind& kind) { return std::ranges::count(kind.names, name) > 0; });
    return kind == std::end(kinds) ? nullptr : kind;
}

std::vector<std::string> FindFaults(const std::map<std::string, std::string>& values) {
    std::vector<std::string> faults;
    for (const Kind& kind : kinds) {
        for (const std::string& name : kind.names) {
            if (!values.contains(name)) faults.push_back(fmt::format("\"{}\" is missing", name));
        }
    }
    const DateTime now = DateTime::FromUnixMilliseconds(GetWallTime());
    for (const auto& [name, value] : values) {
        const Kind* kind = FindKind(name);
        const auto date = TarselDateTimeParser::CreateDateTimeFromString(value);
        if (!kind) {
            faults.push_back(fmt::format("there is no setting \"{}\"", name));
        } else if (!kind->fits(value)) {
            faults.push_back(fmt::format("\"{}\" must be {}, not \"{}\"", name, kind->form, value));
        } else if (date && *date <= now) {
            faults.push_back(fmt::format("\"{}\" has passed, so no new season begins", name));
        } else if (int wanted = 0, own = 0; name == "Game_Version" && ReadInt(value, wanted) &&
                                            ReadInt(TheApplication().version, own) && wanted > own) {
            faults.push_back(fmt::format(
                "\"{}\" is {}, but this server is version {}: is there a game that new?", name, value, own));
        }
    }
    return faults;
}

// Returns when the current season ends. Seasons begin on Mondays, one right after the other. A season keeps
// its end even if the clock goes back: if the end moved back and then forward again, the game would start a
// new season and cancel the player's season pass. But a season that began while the clock was far ahead is
// cut to about one season's length from now; otherwise, the next one might not begin for years.
std::string WriteSeasonEnd(Database& database) {
    using namespace std::chrono;
    const sys_days firstDay = 2026y / January / 5;
    const sys_days day = floor<days>(sys_time<milliseconds>(milliseconds(GetWallTime())));
    const int today = static_cast<int>((day - firstDay).count());
    int known = 0;
    const auto rows = database.Run("SELECT day FROM seasonEnd");
    if (rows && !rows->empty()) ReadInt(rows->front()[0], known);

    int end = known;
    if (end <= today) end += ((today - end) / seasonDays + 1) * seasonDays;
    // If today is before the first season, the clock is wrong, perhaps because its battery is empty. It will
    // be corrected, so this does not change the season's end.
    while (today >= 0 && end > today + seasonDays + 1) end -= 7;
    if (end != known)
        database.Change("INSERT OR REPLACE INTO seasonEnd (number, day) VALUES (1, ?)",
                        {std::to_string(end)});

    const year_month_day date = firstDay + days(end);
    return fmt::format("{:02}/{:02}/{:04} 00:00:00", unsigned{date.month()}, unsigned{date.day()},
                       int{date.year()});
}

}  // namespace

LiveSettings::LiveSettings(Database& database, std::string file) : database(database), file(std::move(file)) {
    // One row: when the current season ends, in days since the first season began.
    database.Run("CREATE TABLE IF NOT EXISTS seasonEnd (number INTEGER PRIMARY KEY, day INTEGER)");
    Read();
}

std::optional<std::string> LiveSettings::Write() {
    std::map<std::string, std::string> values = Read();
    if (values.empty()) return {};
    for (const char* name : {"SeasonPass_LimitDate", "Dev_SeasonPass_LimitDate"}) {
        if (values[name].empty()) values[name] = WriteSeasonEnd(database);
    }
    return nlohmann::json(values).dump();
}

std::map<std::string, std::string> LiveSettings::Read() {
    const std::string text = ReadFile(file).text;
    std::vector<std::string> faults;
    const auto settings = ReadOperatorsFile(text, faults);
    std::map<std::string, std::string> values;
    for (const auto& [name, value] : settings.items())
        values[name] = value.is_string() ? value.get<std::string>() : value.dump();
    if (settings.is_object()) faults = FindFaults(values);

    const bool isStart = !checkedText;
    const bool isChange = std::exchange(checkedText, text) != text;
    const std::vector<std::string> known = std::exchange(knownFaults, faults);
    for (const std::string& fault : faults) {
        if (isChange || !std::ranges::count(known, fault)) LogError(fmt::format("{}: {}", file, fault));
    }
    if (isChange && !isStart && faults.empty()) LogInfo(file + ": the change is in effect");
    if (values.empty()) return values;
    for (const Kind& kind : kinds) {
        if (!kind.keepsLast) continue;
        for (const std::string& name : kind.names) {
            const auto value = values.find(name);
            if (value != values.end() && kind.fits(value->second)) {
                lastReadable[name] = value->second;
            } else {
                values[name] = lastReadable[name];
            }
        }
    }
    return values;
}
