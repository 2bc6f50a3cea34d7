#pragma once

#include <functional>
#include <string>

#include "engine/objects/event.h"
#include "framework/date_time.h"
#include "framework/idle_number.h"
#include "framework/single_copy.h"
#include "records/modes/zombie_king_summon_data.h"
#include "startup/server/server_url.h"

// The game's client of its own server. Also keeps the server's time, for dates and countdowns.
//
//     StartRoutine(ClientServerConnection::GetBossRushRewardData("7", [this](int gems) { Pay(gems); }));
//
// If a request fails, its callback is usually not called. Where it matters, the ServerErrorManager tells the
// player. A request ends with the component that started it. The requests are static because they may outlive
// the client: a restart of the game replaces it.
class ClientServerConnection : public SingleCopy<ClientServerConnection> {
public:
    static inline std::shared_ptr<ServerUrlInstance> serverUrlGetter;
    std::string playerPrefs;  // the save text to load at the start; empty for a new player
    AdminIDsSO* adminIDsSO = nullptr;
    std::string testServerUrl;  // for the developers' devices; empty: there is none
    Event<> TimeUpdated;        // after every answer with the server's time
    Event<> OnAccountDeleted;   // at the player's request; the game restarts after this
    Event<std::string, std::string> OnLeaderboardReceived;  // a board's id ("TotalPowerData") and its rows

    void Wake() override;

    static const std::string& UserID();  // the only proof of who the player is: never show, copy or log it
    static std::string PublicID();       // the ID to show instead; operators can find the player by it
    static DateTime NetworkTime();
    bool IsAdminDevice() const;

    // --- The clock (client_server_connection.cpp) ---
    void GetUTCDateTimeFromNetwork();
    Routine GetNetworkTime(std::function<void(DateTime)> callback);
    void StartTimeCoroutine();

    // --- The player's record (user_record_requests.cpp) ---
    // `callback` gets whether both the server and the device have a save of the player, and
    // `requestSuccesful` whether the answer can be used. After three failed attempts, neither is called.
    static Routine GetUser(std::function<void(bool)> callback, std::function<void(bool)> requestSuccesful);
    static Routine PostUser(std::string dataToSave);      // uploads a new player's first save
    static Routine ValidateUser(std::string dataToSave);  // uploads every later save
    enum class AfterDeletion { GoOn, Restart };
    static Routine DeleteUser(AfterDeletion reset);
    // Deletes the account at the player's request, even if the window that asked for it closes in the
    // meantime.
    void DeleteAccount();
    bool IsDeletingAccount() const { return deletion.IsRunning(); }
    static Routine SetDeviceData();
    static Routine PostResets();
    static Routine SetDefaultUsername();

    // --- Daily, weekly, monthly and yearly resets (calendar_reset_requests.cpp) ---
    static Routine GetEveryResetData();
    static Routine SetDailyReset();
    static Routine SetWeeklyReset();
    static Routine SetMonthlyReset();
    static Routine SetYearlyReset();

    // --- Data for features (feature_data_requests.cpp) ---
    using IntegerCallback = std::function<void(int)>;
    using TextCallback = std::function<void(const std::string&)>;
    static Routine GetBoostedRole(IntegerCallback callback);
    static Routine GetActiveTemporalGameEvents(IntegerCallback callback);
    static Routine GetBossRushRewardData(std::string level, IntegerCallback callback);
    static Routine GetGoldRushRewardData(std::string level, std::function<void(IdleNumber)> callback);
    // `Silent` is for rewards that are still owed from an earlier run: the player can go on playing without
    // them, so a failure shows no error.
    enum class Failure { Reported, Silent };
    static Routine GetZombieKingSummonData(std::string level,
                                           std::function<void(const ZombieKingSummonData&)> callback,
                                           Failure failure = Failure::Reported);
    // Also calls back after a failure, with an empty text, because a win is paid in any case.
    static Routine GetSpecialOpsLevelRewardData(std::string level, TextCallback callback);
    static Routine GetSpecialOpsZoneRewardData(std::string zone, std::string rewardToGive,
                                               TextCallback callback);
    static Routine GetSummonData();
    static Routine GetTagsSummonData();
    // Resources and their amounts, in order. An empty list means that there are no rewards.
    using WorldBossRewards = std::vector<std::pair<std::string, std::string>>;
    static Routine GetWorldBossRewardsData(std::function<void(const WorldBossRewards&)> callback);
    static Routine GetDailyLoginData(std::string dailyLoginId, TextCallback callback);
    void GetMailboxRewards() { StartRoutine(GetMailboxRewardsSequence()); }
    void UpdateMailboxRewards() { StartRoutine(UpdateMailboxRewardsSequence()); }
    static Routine GetMailboxRewardsSequence();
    static Routine UpdateMailboxRewardsSequence();
    // For developers: compare the server's tables with the dungeon's own, level by level.
    static Routine DebugBossRushRewardData(std::vector<IdleNumber> bossGemAmounts);
    static Routine DebugGoldRushRewardData(std::vector<IdleNumber> bossGoldAmounts);

    // --- Leaderboards (leaderboard_requests.cpp) ---
    // The boards arrive through `OnLeaderboardReceived`.
    static Routine GetPowerGlobalLeaderboard();
    static Routine GetMineGlobalLeaderboard();
    static Routine GetPopulationGlobalLeaderboard();
    static Routine GetProgressionGlobalLeaderboard();
    static Routine GetWorldBossRecordDmgLeaderboard();
    static Routine GetWorldBossScoreLeaderboard();
    static Routine GetMineGroupalLeaderboard();
    static Routine GetPopulationGroupalLeaderboard();
    static Routine LeaderboardGroupUserRequest();
    static Routine LeaderboardResetableGlobalUserRequest(std::string document);
    void StartLeaderboardUserRequest() { StartRoutine(LeaderboardGroupUserRequest()); }
    void StartResetableLeaderboardUserRequest(std::string document) {
        StartRoutine(LeaderboardResetableGlobalUserRequest(std::move(document)));
    }

private:
    Routine UpdateDateTimeFromNetwork();
    Routine FetchTimeLater();

    RoutineHandle TimeCoroutine, laterFetch, deletion;
};
