#pragma once

#include <functional>
#include <map>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include "platform/direct_server.h"
#include "server/leaderboards.h"
#include "server/user_records.h"

// The game server: keeps the saves, says when resets are due, serves odds, rewards and boards. The game calls
// it as a function (ServeDirectly), or it runs alone and is reached over HTTP.
class GameServer {
public:
    enum class Memory { OnDisk, ForThisRun };
    // `folder` keeps its data, and may hold settings.json: {"operatorKey": "...", "address": "10.0.0.5"}.
    explicit GameServer(const std::string& folder, Memory memory = Memory::OnDisk);

    bool HasFailed() const { return database.CountFailures() > 0; }  // to read or write its data, ever
    bool IsDamaged() const { return database.IsDamaged(); }
    bool AreSettingsSound() const { return areSettingsSound; }
    static constexpr const char* dataFile = "server.db";

    // May be called by several threads.
    Reply HandleRequest(const Request& request);

    const std::string& GetAddress() const { return address; }

private:
    using Fields = std::map<std::string, std::string>;  // the members of a request's body
    using Answerer = std::function<Reply(const Fields&)>;
    // Players say who they are. Operators, who run the server, have the key from its settings; where none is
    // set, they ask on this machine.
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
    void Answer(std::string path, Answerer answer);  // to players
    void AnswerAnybody(std::string path, Answerer answer);
    void AnswerOperators(std::string path, Answerer answer);
    Reply StoreSave(const std::string& user, const std::string& save);
    Reply Enrol(const std::string& user, const std::string& board);
    Reply WriteTable(std::string heading, std::string (*writeLines)(const UserRecords::Save&));

    std::mutex one;  // request at a time: each is quick
    const Memory memory;
    Database database;
    UserRecords users;
    Leaderboards leaderboards;
    std::vector<Question> questions;
    std::set<std::string> mailReaders;  // who has asked for his mail since this start
    std::string operatorKey;            // empty: none is set
    std::string address = "127.0.0.1";  // to listen at
    bool areSettingsSound = true;
};
