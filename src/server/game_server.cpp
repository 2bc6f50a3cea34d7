#include "server/game_server.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <nlohmann/json.hpp>
#include <random>
#include <thread>

#include "engine/content/content.h"
#include "engine/content/named_asset.h"
#include "framework/number_text.h"
#include "platform/application.h"
#include "platform/device.h"
#include "platform/files.h"
#include "platform/log.h"
#include "platform/services/remote_configuration.h"
#include "platform/wall_clock.h"
#include "records/save_text.h"
#include "server/http_status.h"
#include "server/operator_reports.h"
#include "server/server_tables.h"
#include "server/table_replies.h"

namespace {

constexpr const char* tablesName = "server_tables";
const NamedAsset<ServerTablesSO> serverTables(tablesName);
constexpr int seasonDays = 28;

const std::string playerData = "/api/Users/PlayerData/";

struct Reset {
    const char* name;
    Period period;
};
constexpr Reset resets[] = {{"DailyReset", Period::Daily},
                            {"WeeklyReset", Period::Weekly},
                            {"MonthlyReset", Period::Monthly},
                            {"YearlyReset", Period::Yearly}};

// Whoever asks may be on another thread than the one on which objects come and go. So what stands in for
// missing tables is made here, and the named asset is left alone.
const ServerTablesSO noTables;

const ServerTablesSO& Tables() {
    const auto* tables = FindAsset<ServerTablesSO>(tablesName);
    if (!tables) LogError("the server has no tables: content/server/server_tables.json is not loaded");
    return tables ? *tables : noTables;
}

Reply Done(bool stored = true) { return {stored ? http::ok : http::serverError, ""}; }
Reply Text(std::string text) { return {http::ok, std::move(text)}; }

std::string Get(const std::map<std::string, std::string>& fields, const std::string& name) {
    const auto found = fields.find(name);
    return found == fields.end() ? "" : found->second;
}

// A body is one record of texts, in which "User" may be another one. What is not like that ends the reading
// where it begins: a tree of a million empty lists would hold up all players.
class BodyReader : public nlohmann::json_sax<nlohmann::json> {
public:
    std::map<std::string, std::string> fields;

    bool start_object(std::size_t) override { return ++depth == 1 || (depth == 2 && name == "User"); }
    bool end_object() override { return depth-- > 0; }
    bool key(string_t& text) override {
        name = std::move(text);
        return fields.size() < mostFields;
    }
    bool string(string_t& text) override {
        fields[name] = std::move(text);
        return depth > 0;
    }
    // No question needs these.
    bool null() override { return depth > 0; }
    bool boolean(bool) override { return depth > 0; }
    bool number_integer(number_integer_t) override { return depth > 0; }
    bool number_unsigned(number_unsigned_t) override { return depth > 0; }
    bool number_float(number_float_t, const string_t&) override { return depth > 0; }

    bool start_array(std::size_t) override { return false; }
    bool end_array() override { return false; }
    bool binary(binary_t&) override { return false; }
    bool parse_error(std::size_t, const std::string&, const nlohmann::json::exception&) override {
        return false;
    }

private:
    static constexpr std::size_t mostFields = 20;
    int depth = 0;
    std::string name;
};

// A new player's luck. Made of the player and the moment, so that a play script meets the same again.
std::string MakeSeed(const std::string& user) {
    const std::string source = user + std::to_string(GetWallTime());
    std::seed_seq seed(source.begin(), source.end());
    return std::to_string(static_cast<std::int32_t>(std::mt19937(seed)()));
}

// The end of the season that runs now. Seasons follow each other from a Monday on. One that has begun stays
// when the clock goes back, as the game takes a later date for a new season, and the player's pass with it.
// But what began while the clock was far ahead must not hold up all others until then: it has one season's
// length left.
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
    // A clock from before all seasons has lost its battery, and will be put right.
    while (today >= 0 && end > today + seasonDays + 1) end -= 7;
    if (end != known)
        database.Change("INSERT OR REPLACE INTO seasonEnd (number, day) VALUES (1, ?)",
                        {std::to_string(end)});

    const year_month_day date = firstDay + days(end);
    return fmt::format("{:02}/{:02}/{:04} 00:00:00", unsigned{date.month()}, unsigned{date.day()},
                       int{date.year()});
}

Reply WriteConfiguration(Database& database) {
    auto values =
        nlohmann::ordered_json::parse(ReadFile(FindGameFile(shippedRemoteValues)).text, nullptr, false);
    if (!values.is_object()) {
        LogError(fmt::format("{}: cannot be read", shippedRemoteValues));
        return {http::serverError, ""};
    }
    for (const char* key : {"SeasonPass_LimitDate", "Dev_SeasonPass_LimitDate"}) {
        if (values[key].empty() || values[key] == "") values[key] = WriteSeasonEnd(database);
    }
    return Text(values.dump());
}

}  // namespace

GameServer::GameServer(const std::string& folder, Memory memory)
    : memory(memory),
      database(memory == Memory::OnDisk ? folder + "/" + dataFile : Database::inMemory),
      users(database),
      leaderboards(database, users) {
    // One row; the day counts from the first season's first.
    database.Run("CREATE TABLE IF NOT EXISTS seasonEnd (number INTEGER PRIMARY KEY, day INTEGER)");
    ReadSettings(folder + "/settings.json");
    AddUserQuestions();
    AddMailQuestions();
    AddResetQuestions();
    AddRewardQuestions();
    AddBoardQuestions();
    AddOperatorQuestions();
}

void GameServer::ReadSettings(const std::string& file) {
    const FileContent content = ReadFile(file);
    if (content.state == FileContent::State::Missing) return;
    const auto settings = nlohmann::json::parse(content.text, nullptr, false);
    areSettingsSound = settings.is_object();
    if (!areSettingsSound) return LogError(file + ": cannot be read");
    for (const auto& [name, value] : settings.items()) {
        // An empty key would let everybody on this machine in, and an empty address everybody elsewhere.
        const bool isText = value.is_string() && value != "";
        if (name == "operatorKey" && isText) {
            operatorKey = value;
        } else if (name == "address" && isText) {
            address = value;
        } else {
            LogError(fmt::format("{}: \"{}\" is not a setting, has the wrong type, or is empty", file, name));
            areSettingsSound = false;
        }
    }
}

Reply GameServer::HandleRequest(const Request& request) {
    const auto question = std::ranges::find(questions, request.path, &Question::path);
    if (question == questions.end()) return {http::notFound, ""};
    const bool isOperator =
        operatorKey.empty() ? request.isFromThisMachine : request.operatorKey == operatorKey;
    if (question->whom == For::Operators && !isOperator) return {http::forbidden, ""};

    BodyReader body;
    if (!request.body.empty() && !nlohmann::json::sax_parse(request.body, &body))
        return {http::badRequest, "the body is not a JSON object"};
    const Fields& fields = body.fields;
    if (question->whom == For::Players && !IsIdentifier(Get(fields, "Id")))
        return {http::badRequest, "no id"};
    const std::lock_guard lock(one);
    // A failed read must not look like an empty one: a player whose save is not found begins anew.
    const int failures = database.CountFailures();
    Reply reply = question->answer(fields);
    return database.CountFailures() == failures ? reply : Reply{http::serverError, ""};
}

Reply GameServer::StoreSave(const std::string& user, const std::string& save) {
    int status = http::serverError;
    database.RunTogether([&] {
        status = users.StoreSave(user, save);
        return status == http::ok && leaderboards.Enter(user, save);
    });
    return {status, status == http::ok && memory == Memory::OnDisk ? saveStored : ""};
}

Reply GameServer::Enrol(const std::string& user, const std::string& board) {
    if (board != weeklyGroup && board != worldBossScoreBoard) return {http::badRequest, "no such board"};
    return Done(database.RunTogether([&] {
        return users.Enrol(user, board) && leaderboards.Enter(user, users.FindSave(user).value_or(""));
    }));
}

// --- What it can be asked ---

void GameServer::AddUserQuestions() {
    const auto store = [this](const Fields& fields) {
        return StoreSave(Get(fields, "Id"), Get(fields, "PlayerPrefs"));
    };
    AnswerAnybody("/api/Users/Time", [](const Fields&) { return Text(std::to_string(GetWallTime())); });
    AnswerAnybody("/api/RemoteConfiguration", [this](const Fields&) { return WriteConfiguration(database); });
    Answer(playerData + "Get/PersistentData", [this](const Fields& fields) {
        const auto save = users.FindSave(Get(fields, "Id"));
        return save ? Text(*save) : Reply{http::accepted, MakeSeed(Get(fields, "Id"))};
    });
    Answer(playerData + "Post/User", store);
    // Also for players whom the server does not know: their creation may have failed.
    Answer(playerData + "Validation", store);
    Answer(playerData + "DeleteUser", [this](const Fields& fields) {
        const std::string user = Get(fields, "Id");
        return Done(database.RunTogether([&] { return users.Delete(user) && leaderboards.Enter(user, ""); }));
    });
    Answer(playerData + "Post/UserDeviceData", [](const Fields&) { return Done(); });
    Answer(playerData + "Post/Username", [this](const Fields& fields) {
        const std::string save = users.FindSave(Get(fields, "Id")).value_or("");
        const std::string_view name = GetAttribute(SaveGroups(save)[SaveGroup::PlayerName], 1);
        return Text(fmt::format("{}~{}~", Get(fields, "Id"), name.empty() ? "Soldier" : name));
    });
}

void GameServer::AddMailQuestions() {
    Answer(playerData + "Get/MailboxRewards", [this](const Fields& fields) {
        const std::string user = Get(fields, "Id");
        if (users.FindSave(user)) mailReaders.insert(user);  // made-up players would fill the memory
        std::string mails;
        for (const std::string& mail : Tables().reopenedMails) {
            if (!users.HasTakenMail(user, mail)) mails += mail + "~";
        }
        return Text(mails);
    });
    // The notice names no mail, and closes all: also one that came with this start, of which the player's
    // game has not heard. It keeps a notice that is refused, and sends it again behind its next question.
    Answer(playerData + "Post/MailboxRewards", [this](const Fields& fields) {
        const std::string user = Get(fields, "Id");
        if (!mailReaders.contains(user)) return Reply{http::conflict, "ask for the mail first"};
        const auto take = [&](const std::string& mail) { return users.TakeMail(user, mail); };
        return Done(std::ranges::all_of(Tables().reopenedMails, take));
    });
}

void GameServer::AddResetQuestions() {
    for (const auto& [name, period] : resets) {
        Answer(playerData + "Get/" + name, [this, period](const Fields& fields) {
            return Text(users.IsResetDue(Get(fields, "Id"), period) ? "true" : "false");
        });
        Answer(playerData + "Post/" + name, [this, period](const Fields& fields) {
            return Done(users.ConfirmReset(Get(fields, "Id"), period));
        });
    }
    // A new player starts with all of them done.
    Answer(playerData + "Post/Resets", [this](const Fields& fields) {
        const auto confirm = [&](Period period) { return users.ConfirmReset(Get(fields, "Id"), period); };
        return Done(std::ranges::all_of(resets, confirm, &Reset::period));
    });
}

void GameServer::AddRewardQuestions() {
    const std::string get = playerData + "Get/";
    AnswerAnybody(get + "BoostedRole",
                  [](const Fields&) { return Text(std::to_string(Tables().boostedRole)); });
    AnswerAnybody(get + "ActiveTemporalGameEvents",
                  [](const Fields&) { return Text(std::to_string(Tables().activeTemporalGameEvent)); });
    AnswerAnybody(get + "SummonData", [](const Fields&) { return TellSummonOdds(Tables().summonOdds); });
    AnswerAnybody(get + "TagsSummonData",
                  [](const Fields&) { return TellSummonOdds(Tables().tagSummonOdds); });
    AnswerAnybody(get + "BossRushRewardData",
                  [](const Fields& fields) { return TellBossRushReward(Tables(), Get(fields, "Level")); });
    AnswerAnybody(get + "GoldRushRewardData",
                  [](const Fields& fields) { return TellGoldRushReward(Tables(), Get(fields, "Level")); });
    AnswerAnybody(get + "ZombieKingSummonData",
                  [](const Fields& fields) { return TellZombieKingReward(Tables(), Get(fields, "Level")); });
    AnswerAnybody(get + "SpecialOpsLevelRewardData",
                  [](const Fields&) { return TellSpecialOpsLevelReward(Tables()); });
    AnswerAnybody(get + "SpecialOpsZoneRewardData", [](const Fields& fields) {
        return TellSpecialOpsZoneReward(Tables(), Get(fields, "Reward"));
    });
    AnswerAnybody(get + "DailyLoginData", [](const Fields& fields) {
        return TellLoginCalendar(Tables(), Get(fields, "DailyLoginId"));
    });
    AnswerAnybody("/api/Users/WorldBoss/Get/RewardPerTryData",
                  [](const Fields&) { return TellWorldBossReward(Tables()); });
}

void GameServer::AddBoardQuestions() {
    const std::string boards = "/api/Leaderboard/";
    Answer(boards + "GlobalLeaderboard", [this](const Fields& fields) {
        return Text(leaderboards.WriteGlobalBoard(Get(fields, "LeaderboardId"), Get(fields, "Id"), Tables()));
    });
    Answer(boards + "Group", [this](const Fields& fields) {
        const std::string user = Get(fields, "Id");
        if (IsMakersDevice(user)) return Text("DevUserID");
        const std::string board = leaderboards.WriteGroupBoard(Get(fields, "LeaderboardId"), user, Tables());
        return board.empty() ? Reply{http::notFound, "in no group"} : Text(board);
    });
    Answer(boards + "AddUserToGroup",
           [this](const Fields& fields) { return Enrol(Get(fields, "Id"), weeklyGroup); });
    Answer(boards + "AddUserToResetable",
           [this](const Fields& fields) { return Enrol(Get(fields, "Id"), Get(fields, "Document")); });
}

void GameServer::AddOperatorQuestions() {
    AnswerOperators(playerData + "Debug/BossRushRewardData",
                    [](const Fields&) { return TellAllBossRushRewards(Tables()); });
    AnswerOperators(playerData + "Debug/GoldRushRewardData",
                    [](const Fields&) { return TellAllGoldRushRewards(Tables()); });
    AnswerOperators(playerData + "Get/PlayerTracking", [this](const Fields& fields) {
        return Text(WritePlayerReport(users.FindSave(Get(fields, "Id")).value_or("")));
    });
    AnswerOperators("/api/Operations/UsersInsightSnapshot",
                    [this](const Fields&) { return WriteTable(playersHeading, WritePlayerLine); });
    AnswerOperators("/api/Operations/UsersBuyingsInsightSnapshot",
                    [this](const Fields&) { return WriteTable(purchasesHeading, WritePurchaseLines); });
}

// This takes seconds, in which the players go on.
Reply GameServer::WriteTable(std::string text, std::string (*writeLines)(const UserRecords::Save&)) {
    for (auto save = users.FindSaveAfter(""); save; save = users.FindSaveAfter(save->user)) {
        text += writeLines(*save);
        one.unlock();
        std::this_thread::sleep_for(std::chrono::microseconds(10));  // or this thread would be first again
        one.lock();
    }
    return Text(std::move(text));
}

void GameServer::Answer(std::string path, Answerer answer) {
    questions.push_back({std::move(path), std::move(answer), For::Players});
}

void GameServer::AnswerAnybody(std::string path, Answerer answer) {
    questions.push_back({std::move(path), std::move(answer), For::Anybody});
}

void GameServer::AnswerOperators(std::string path, Answerer answer) {
    questions.push_back({std::move(path), std::move(answer), For::Operators});
}
