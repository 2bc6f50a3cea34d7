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

// Requests may be handled on a background thread, which must neither create assets nor use a `NamedAsset`. So
// the stand-in for missing tables is created here.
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

// Reads the body of a request: one JSON object of simple values, in which "User" may be another object. Stops
// at anything else, because a tree of a million empty lists would take a lot of memory.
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
    // Only texts are kept. Other simple values are skipped.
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

// The random seed of a new player. It depends only on the id and the time, so that a play script always gets
// the same one.
std::string MakeSeed(const std::string& user) {
    const std::string source = user + std::to_string(GetWallTime());
    std::seed_seq seed(source.begin(), source.end());
    return std::to_string(static_cast<std::int32_t>(std::mt19937(seed)()));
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

// Reads the text of a file that operators edit. Returns null and logs the fault if it is not a JSON object.
nlohmann::ordered_json ReadOperatorsFile(const std::string& file, const std::string& text) {
    std::string fault = "must be fields in {}";
    try {
        auto values = nlohmann::ordered_json::parse(text);
        if (values.is_object()) return values;
    } catch (const nlohmann::json::exception& error) {
        // Log only the line and column: the rest of this message could quote the operators' key.
        fault = error.what();
        fault = fault.substr(0, fault.find(": ")).substr(fault.find("] ") + 2);
    }
    if (text.empty()) fault = "cannot be read, or is empty";
    LogError(fmt::format("{}: {}", file, fault));
    return nullptr;
}

Reply WriteConfiguration(Database& database) {
    auto values = ReadOperatorsFile(shippedRemoteValues, ReadFile(FindGameFile(shippedRemoteValues)).text);
    if (values.is_null()) return {http::serverError, ""};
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
    // One row: when the current season ends, in days since the first season began.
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
    const auto settings = ReadOperatorsFile(file, content.text);
    areSettingsSound = settings.is_object();
    for (const auto& [name, value] : settings.items()) {
        // Empty texts are refused: an empty key would let in everyone on this machine, and an empty address
        // would let in other machines.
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
    if (question->whom == For::Operators && !isOperator)
        return {http::forbidden, "only for operators: X-Operator-Key must be the key from settings.json"};

    BodyReader body;
    if (!request.body.empty() && !nlohmann::json::sax_parse(request.body, &body))
        return {http::badRequest, "the body is not a JSON object"};
    const Fields& fields = body.fields;
    if (question->whom == For::Players && !IsIdentifier(Get(fields, "Id")))
        return {http::badRequest, "no id"};
    const std::lock_guard lock(one);
    // A failed read must not look like a missing save: the game would start over with a new player.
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

// --- The requests that the server answers ---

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
    // Also stores saves of players that the server does not know: their first upload may have failed.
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
        // Remember only known players: made-up ids would fill the memory.
        if (users.FindSave(user)) mailReaders.insert(user);
        std::string mails;
        for (const std::string& mail : Tables().reopenedMails) {
            if (!users.HasTakenMail(user, mail)) mails += mail + "~";
        }
        return Text(mails);
    });
    // This request names no mail: it closes all mails that the server lists. After a restart, there may be a
    // new one that the player's game has not seen. So the server refuses the request until the game has asked
    // for its mail again; the game then repeats it.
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
    // A new player starts with all resets confirmed.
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

// With many players, this takes seconds, so it lets their requests in after each save.
Reply GameServer::WriteTable(std::string text, std::string (*writeLines)(const UserRecords::Save&)) {
    for (auto save = users.FindSaveAfter(""); save; save = users.FindSaveAfter(save->user)) {
        text += writeLines(*save);
        one.unlock();
        // Without a pause, this thread would take the lock again before any other.
        std::this_thread::sleep_for(std::chrono::microseconds(10));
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
