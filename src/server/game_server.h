#pragma once

#include <functional>
#include <map>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include "platform/direct_server.h"
#include "server/leaderboards.h"
#include "server/live_settings.h"
#include "server/user_records.h"

// The game server: keeps the saves, says when resets are due, and serves odds, rewards and leaderboards. The
// game calls it as a function (`ServeDirectly`), or it runs alone and is reached over HTTP.
class GameServer {
public:
    enum class Memory { OnDisk, ForThisRun };
    // `folder` has its data and an optional settings.json: {"operatorKey": "...", "address": "10.0.0.5"}.
    explicit GameServer(const std::string& folder, Memory memory = Memory::OnDisk);

    // Whether the server has ever failed to read or write its data.
    bool HasFailed() const { return database.CountFailures() > 0; }
    bool IsDamaged() const { return database.IsDamaged(); }
    bool AreSettingsSound() const { return areSettingsSound; }
    static constexpr const char* dataFile = "server.db";

    // Several threads may call this at the same time.
    Reply HandleRequest(const Request& request);

    const std::string& GetAddress() const { return address; }

private:
    using Fields = std::map<std::string, std::string>;  // the texts in a request's body, by name
    using Answerer = std::function<Reply(const Fields&)>;
    // Players send their id. Operators, who run the server, send the key from its settings; if none is set,
    // their requests must come from this machine.
    enum class For { Anybody, Players, Operators };
    struct Question {
        std::string path;
        Answerer answer;
        For whom;
    };

    void ReadSettings(const std::string& file);
    void AddUserQuestions();
    void AddMailQuestions();
    void AddResetQuestions();
    void AddRewardQuestions();
    void AddBoardQuestions();
    void AddOperatorQuestions();
    void Answer(std::string path, Answerer answer);  // for players' requests
    void AnswerAnybody(std::string path, Answerer answer);
    void AnswerOperators(std::string path, Answerer answer);
    Reply StoreSave(const std::string& user, const std::string& save);
    Reply Enrol(const std::string& user, const std::string& board);
    Reply WriteTable(std::string heading, std::string (*writeLines)(const UserRecords::Save&));

    std::mutex one;  // held while a request uses the data
    const Memory memory;
    Database database;
    UserRecords users;
    Leaderboards leaderboards;
    LiveSettings liveSettings;
    std::vector<Question> questions;
    std::set<std::string> mailReaders;  // known players who have asked for their mail since the start
    std::string operatorKey;            // empty if none is set
    std::string address = "127.0.0.1";  // where the server listens
    bool areSettingsSound = true;
};
