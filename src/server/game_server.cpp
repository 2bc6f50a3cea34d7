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
#include "server/operators_file.h"
#include "server/server_tables.h"
#include "server/table_replies.h"

namespace {

constexpr const char* tablesName = "server_tables";
const NamedAsset<ServerTablesSO> serverTables(tablesName);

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

}  // namespace

GameServer::GameServer(const std::string& folder, Memory memory)
    : memory(memory),
      database(memory == Memory::OnDisk ? folder + "/" + dataFile : Database::inMemory),
      users(database),
      leaderboards(database, users),
      liveSettings(database, FindGameFile(shippedRemoteValues)) {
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
    std::vector<std::string> faults;
    const auto settings = ReadOperatorsFile(content.text, faults);
    for (const auto& [name, value] : settings.items()) {
        // Empty texts are refused: an empty key would let in everyone on this machine, and an empty address
        // would let in other machines.
        const bool isText = value.is_string() && value != "";
        if (name == "operatorKey" && isText) {
            operatorKey = value;
        } else if (name == "address" && isText) {
            address = value;
        } else {
            faults.push_back(fmt::format("\"{}\" is not a setting, has the wrong type, or is empty", name));
        }
    }
    for (const std::string& fault : faults) LogError(fmt::format("{}: {}", file, fault));
    areSettingsSound = faults.empty();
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
    AnswerAnybody("/api/RemoteConfiguration", [this](const Fields&) {
        const std::optional<std::string> settings = liveSettings.Write();
        return settings ? Text(*settings) : Done(false);
    });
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
