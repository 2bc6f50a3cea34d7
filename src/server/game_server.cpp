#include "server/game_server.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <nlohmann/json.hpp>
#include <random>

#include "engine/content/content.h"
#include "engine/content/named_asset.h"
#include "framework/number_text.h"
#include "platform/application.h"
#include "platform/files.h"
#include "platform/log.h"
#include "platform/wall_clock.h"
#include "records/save_text.h"
#include "server/operator_reports.h"
#include "server/server_tables.h"

namespace {

const NamedAsset<ServerTablesSO> serverTables("server_tables");
constexpr const char* configurationFile = "settings/remote_configuration.json";
constexpr int seasonDays = 28;

const ServerTablesSO& Tables() {
    static const ServerTablesSO none;
    const auto* tables = serverTables.Get();
    if (!tables) LogError("the server has no tables: content/server/server_tables.json is not loaded");
    return tables ? *tables : none;
}

Reply Done(bool stored = true) { return {stored ? 200 : 500, ""}; }
Reply Text(std::string text) { return {200, std::move(text)}; }

std::string Get(const std::map<std::string, std::string>& fields, const std::string& name) {
    const auto found = fields.find(name);
    return found == fields.end() ? "" : found->second;
}

// A new player's luck. Made of the player and the moment, so that a play script meets the same again.
std::string MakeSeed(const std::string& user) {
    const std::string source = user + std::to_string(GetWallTime());
    std::seed_seq seed(source.begin(), source.end());
    return std::to_string(static_cast<std::int32_t>(std::mt19937(seed)()));
}

// The row of a table for a level that counts from 1; levels beyond the table pay like its last.
template <class T>
const T* FindLevel(const std::vector<T>& table, const std::string& text) {
    int level = 0;
    if (table.empty() || !ReadInt(text, level)) return nullptr;
    return &table[std::clamp<std::size_t>(std::max(level, 1), 1, table.size()) - 1];
}

std::string WriteOdds(const std::vector<ServerTablesSO::SummonOdds>& table) {
    SaveTextWriter writer;
    for (const ServerTablesSO::SummonOdds& row : table) {
        writer.Add(row.level);
        for (const float percentage : row.percentages) writer.Add(WriteFloat(percentage));
        writer.EndElement();
    }
    return writer.EndGroup().Take();
}

Reply WriteZombieKing(const std::string& barsText) {
    int bars = 0;
    if (!ReadInt(barsText, bars)) return {400, "no level"};
    bars = std::clamp(bars, 0, 1000);
    const ServerTablesSO::ZombieKing& king = Tables().zombieKing;
    const int common = std::max(king.common - bars / 2, king.commonLeast);
    const int rare = std::min(king.rare + bars / 4, king.rareMost);
    const int epic = std::min(king.epic + bars / 8, king.epicMost);
    SaveTextWriter writer;
    writer.Add(common).Add(100 - common - rare - epic).Add(rare).Add(epic).EndElement().EndGroup();
    return Text(writer.Add(king.firstCards + bars).EndElement().EndGroup().Take());
}

// The end of the season that runs now; seasons follow each other from a Monday on. One that has begun stays
// when the clock goes back: the game takes any other date for a new season, and the player's pass with it.
std::string WriteSeasonEnd(Database& database) {
    using namespace std::chrono;
    const sys_days first = 2026y / January / 5;
    const sys_days today = floor<days>(sys_time<milliseconds>(milliseconds(GetWallTime())));
    int season = static_cast<int>((today - first).count() / seasonDays);
    database.Change("INSERT OR IGNORE INTO seasons (number) VALUES (?)", {std::to_string(season)});
    if (const auto latest = database.Run("SELECT MAX(number) FROM seasons"))
        ReadInt(latest->front()[0], season);

    const year_month_day end = first + days((season + 1) * seasonDays);
    return fmt::format("{:02}/{:02}/{:04} 00:00:00", unsigned{end.month()}, unsigned{end.day()},
                       int{end.year()});
}

Reply WriteConfiguration(Database& database) {
    auto values =
        nlohmann::ordered_json::parse(ReadFile(FindGameFile(configurationFile)).text, nullptr, false);
    if (!values.is_object()) {
        LogError(fmt::format("{}: cannot be read", configurationFile));
        return {500, ""};
    }
    for (const char* key : {"SeasonPass_LimitDate", "Dev_SeasonPass_LimitDate"}) {
        if (values[key].empty() || values[key] == "") values[key] = WriteSeasonEnd(database);
    }
    return Text(values.dump());
}

}  // namespace

GameServer::GameServer(const std::string& folder, Memory memory)
    : database(memory == Memory::OnDisk ? folder + "/" + dataFile : Database::inMemory),
      users(database),
      leaderboards(database, users) {
    database.Run("CREATE TABLE IF NOT EXISTS seasons (number INTEGER PRIMARY KEY)");
    ReadSettings(folder + "/settings.json");
    AddUserQuestions();
    AddResetQuestions();
    AddRewardQuestions();
    AddBoardQuestions();
    AddOperatorQuestions();
}

void GameServer::ReadSettings(const std::string& file) {
    const FileContent content = ReadFile(file);
    if (content.state == FileContent::State::Missing) return;
    const auto settings = nlohmann::json::parse(content.text, nullptr, false);
    if (!settings.is_object()) return LogError(file + ": cannot be read");
    for (const auto& [name, value] : settings.items()) {
        if (name == "operatorKey" && value.is_string()) {
            operatorKey = value;
        } else if (name == "address" && value.is_string()) {
            address = value;
        } else {
            LogError(fmt::format("{}: \"{}\" is no setting, or of the wrong kind", file, name));
        }
    }
}

Reply GameServer::HandleRequest(const Request& request) {
    const auto question = std::ranges::find(questions, request.path, &Question::path);
    if (question == questions.end()) return {404, ""};
    const bool isOperator =
        request.isFromThisMachine || (!operatorKey.empty() && request.operatorKey == operatorKey);
    if (question->whom == For::Operators && !isOperator) return {403, ""};

    Fields fields;
    const auto read = [&fields](const nlohmann::json& record) {
        for (const auto& [name, value] : record.items()) {
            if (value.is_string()) fields[name] = value;
        }
    };
    if (!request.body.empty()) {
        const auto body = nlohmann::json::parse(request.body, nullptr, false);
        if (!body.is_object()) return {400, "the body is no JSON object"};
        read(body);
        if (body.contains("User") && body["User"].is_object()) read(body["User"]);
    }
    // What could not be read must not pass for nothing: an unknown player begins anew.
    const int failures = database.CountFailures();
    Reply reply = question->answer(fields);
    return database.CountFailures() == failures ? reply : Reply{500, ""};
}

Reply GameServer::StoreSave(const std::string& user, const std::string& save) {
    int status = 500;
    database.RunTogether([&] {
        status = users.StoreSave(user, save);
        return status == 200 && leaderboards.Enter(user, save);
    });
    return {status, ""};
}

Reply GameServer::Enrol(const std::string& user, const std::string& board) {
    if (!IsUser(user)) return {400, "no id"};
    if (board != weeklyGroup && board != worldBossScoreBoard) return {400, "no such board"};
    return Done(database.RunTogether([&] {
        return users.Enrol(user, board) && leaderboards.Enter(user, users.FindSave(user).value_or(""));
    }));
}

void GameServer::AddUserQuestions() {
    const std::string player = "/api/Users/PlayerData/";
    const auto store = [this](const Fields& fields) {
        return StoreSave(Get(fields, "Id"), Get(fields, "PlayerPrefs"));
    };
    questions.insert(
        questions.end(),
        {
            {"/api/Users/Time", [](const Fields&) { return Text(std::to_string(GetWallTime())); }},
            {"/api/RemoteConfiguration", [this](const Fields&) { return WriteConfiguration(database); }},
            {player + "Get/PersistentData",
             [this](const Fields& fields) {
                 const auto save = users.FindSave(Get(fields, "Id"));
                 return save ? Text(*save) : Reply{202, MakeSeed(Get(fields, "Id"))};
             }},
            {player + "Post/User", store},
            // Also for players whom the server does not know: their creation may have failed.
            {player + "Validation", store},
            {player + "DeleteUser",
             [this](const Fields& fields) {
                 const std::string user = Get(fields, "Id");
                 return Done(database.RunTogether(
                     [&] { return users.Delete(user) && leaderboards.Enter(user, ""); }));
             }},
            {player + "Post/UserDeviceData", [](const Fields&) { return Done(); }},
            {player + "Post/Username",
             [this](const Fields& fields) {
                 const std::string save = users.FindSave(Get(fields, "Id")).value_or("");
                 const std::string_view name = GetAttribute(SaveGroups(save)[SaveGroup::PlayerName], 1);
                 return Text(fmt::format("{}~{}~", Get(fields, "Id"), name.empty() ? "Soldier" : name));
             }},
            {player + "Get/MailboxRewards",
             [this](const Fields& fields) {
                 std::string mails;
                 for (const std::string& mail : Tables().reopenedMails) {
                     if (!users.HasTakenMail(Get(fields, "Id"), mail)) mails += mail + "~";
                 }
                 return Text(mails);
             }},
            {player + "Post/MailboxRewards",
             [this](const Fields& fields) {
                 return Done(std::ranges::all_of(Tables().reopenedMails, [&](const std::string& mail) {
                     return users.TakeMail(Get(fields, "Id"), mail);
                 }));
             }},
        });
}

void GameServer::AddResetQuestions() {
    const std::string player = "/api/Users/PlayerData/";
    const std::pair<const char*, Period> periods[] = {{"DailyReset", Period::Daily},
                                                      {"WeeklyReset", Period::Weekly},
                                                      {"MonthlyReset", Period::Monthly},
                                                      {"YearlyReset", Period::Yearly}};
    for (const auto& [name, period] : periods) {
        questions.push_back({player + "Get/" + name, [this, period](const Fields& fields) {
                                 return Text(users.IsResetDue(Get(fields, "Id"), period) ? "true" : "false");
                             }});
        questions.push_back({player + "Post/" + name, [this, period](const Fields& fields) {
                                 return Done(users.ConfirmReset(Get(fields, "Id"), period));
                             }});
    }
    // A new player starts with all of them done.
    questions.push_back({player + "Post/Resets", [this](const Fields& fields) {
                             const std::string user = Get(fields, "Id");
                             return Done(users.ConfirmReset(user, Period::Daily) &&
                                         users.ConfirmReset(user, Period::Weekly) &&
                                         users.ConfirmReset(user, Period::Monthly) &&
                                         users.ConfirmReset(user, Period::Yearly));
                         }});
}

void GameServer::AddRewardQuestions() {
    const std::string get = "/api/Users/PlayerData/Get/";
    questions.insert(
        questions.end(),
        {
            {get + "BoostedRole", [](const Fields&) { return Text(std::to_string(Tables().boostedRole)); }},
            {get + "ActiveTemporalGameEvents",
             [](const Fields&) { return Text(std::to_string(Tables().activeTemporalGameEvent)); }},
            {get + "SummonData", [](const Fields&) { return Text(WriteOdds(Tables().summonOdds)); }},
            {get + "TagsSummonData", [](const Fields&) { return Text(WriteOdds(Tables().tagSummonOdds)); }},
            {get + "BossRushRewardData",
             [](const Fields& fields) {
                 const int* gems = FindLevel(Tables().bossRushGems, Get(fields, "Level"));
                 return gems ? Text(std::to_string(*gems)) : Reply{400, "no level"};
             }},
            {get + "GoldRushRewardData",
             [](const Fields& fields) {
                 const IdleNumber* gold = FindLevel(Tables().goldRushGold, Get(fields, "Level"));
                 if (!gold) return Reply{400, "no level"};
                 return Text(fmt::format("{}~{}~|*", gold->value, gold->exponent));
             }},
            {get + "ZombieKingSummonData",
             [](const Fields& fields) { return WriteZombieKing(Get(fields, "Level")); }},
            {get + "SpecialOpsLevelRewardData",
             [](const Fields&) {
                 const ServerTablesSO::SpecialOps& pay = Tables().specialOps;
                 return Text(fmt::format("{}|{}|{}|{}", pay.goldHours, pay.gems, pay.parts, pay.fixedParts));
             }},
            {get + "SpecialOpsZoneRewardData",
             [](const Fields& fields) {
                 const ServerTablesSO::SpecialOps& pay = Tables().specialOps;
                 const std::string reward = Get(fields, "Reward");
                 if (reward == "summon") return Text(std::to_string(pay.zoneSummons));
                 if (reward == "parts") return Text(std::to_string(pay.zoneParts));
                 if (reward == "gems") return Text(std::to_string(pay.zoneGems));
                 return Reply{400, "no such reward"};
             }},
            {"/api/Users/WorldBoss/Get/RewardPerTryData",
             [](const Fields&) {
                 const ServerTablesSO::Reward& reward = Tables().worldBossReward;
                 return Text(
                     SaveTextWriter().Add(reward.id).Add(reward.amount).EndElement().EndGroup().Take());
             }},
            {get + "DailyLoginData",
             [](const Fields& fields) {
                 if (Get(fields, "DailyLoginId") != "firstDailyLoginRewards")
                     return Reply{404, "no such calendar"};
                 SaveTextWriter writer;
                 for (const ServerTablesSO::Reward& day : Tables().loginCalendar) {
                     writer.Add(day.id).Add(day.type).Add(day.amount).EndElement();
                 }
                 return Text(writer.EndGroup().Take());
             }},
        });
}

void GameServer::AddBoardQuestions() {
    const std::string boards = "/api/Leaderboard/";
    questions.insert(
        questions.end(),
        {
            {boards + "GlobalLeaderboard",
             [this](const Fields& fields) {
                 return Text(leaderboards.WriteGlobalBoard(Get(fields, "LeaderboardId"), Get(fields, "Id"),
                                                           Tables()));
             }},
            {boards + "Group",
             [this](const Fields& fields) {
                 const std::string user = Get(fields, "Id");
                 if (user.starts_with('!')) return Text("DevUserID");
                 const std::string board =
                     leaderboards.WriteGroupBoard(Get(fields, "LeaderboardId"), user, Tables());
                 return board.empty() ? Reply{404, "in no group"} : Text(board);
             }},
            {boards + "AddUserToGroup",
             [this](const Fields& fields) { return Enrol(Get(fields, "Id"), weeklyGroup); }},
            {boards + "AddUserToResetable",
             [this](const Fields& fields) { return Enrol(Get(fields, "Id"), Get(fields, "Document")); }},
        });
}

void GameServer::AddOperatorQuestions() {
    const std::string player = "/api/Users/PlayerData/", operations = "/api/Operations/";
    questions.insert(
        questions.end(),
        {
            {player + "Debug/BossRushRewardData",
             [](const Fields&) { return Text(fmt::format("{}", fmt::join(Tables().bossRushGems, "~"))); },
             For::Operators},
            {player + "Debug/GoldRushRewardData",
             [](const Fields&) {
                 std::string text;
                 for (const IdleNumber& gold : Tables().goldRushGold) {
                     text += fmt::format("{}{}-{}", text.empty() ? "" : "~", gold.value, gold.exponent);
                 }
                 return Text(text);
             },
             For::Operators},
            {player + "Get/PlayerTracking",
             [this](const Fields& fields) {
                 return Text(WritePlayerReport(users.FindSave(Get(fields, "Id")).value_or("")));
             },
             For::Operators},
            {operations + "UsersInsightSnapshot",
             [this](const Fields&) { return Text(WritePlayersTable(users.GetAllSaves())); }, For::Operators},
            {operations + "UsersBuyingsInsightSnapshot",
             [this](const Fields&) { return Text(WritePurchasesTable(users.GetAllSaves())); },
             For::Operators},
        });
}
