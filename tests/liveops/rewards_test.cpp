#include <fmt/format.h>

#include <algorithm>

#include "device_in_memory.h"
#include "engine/interface/controls.h"
#include "engine/random.h"
#include "framework/server_session.h"
#include "liveops/leaderboards/leaderboards.h"
#include "liveops/logincalendar/first_daily_login_manager.h"
#include "liveops/mailbox/mailbox_manager.h"
#include "liveops/resets/reset_steps.h"
#include "liveops/rewardtrack/progression_rewards_manager.h"
#include "liveops/roulette/prize_wheel.h"
#include "main_mode.h"
#include "platform/direct_server.h"
#include "platform/finished_work.h"
#include "player/resources_manager.h"
#include "records/characters/characters.h"
#include "records/liveops/calendars.h"
#include "records/modes/mine.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/save_text.h"
#include "records/shared.h"
#include "records/stats/rankings.h"
#include "rewards/reward_pieces.h"
#include "savecodec/optimized_persistence_manager.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/client_server_connection.h"
#include "stats/total_power.h"
#include "widgets/simple_panel.h"

namespace {

struct RewardsTest : MainModeTest {
    void SetUp() override {
        MainModeTest::SetUp();
        GetServerSession() = {"me", *DateTime::From({2026, 3, 15, 12, 0, 0})};
        GetPlayerData()->maxGlobalLevelProgression.currentRound = 8;
    }
};

// --- Wheels ---

TEST(Wheels, TheOddsHold) {
    constexpr int spins = 200000;
    const std::pair<Roulette, std::array<double, prizeSlots>> wheels[] = {
        {Roulette::Daily, {25, 25, 5, 20, 5, 1.5, 8.5, 10}},
        {Roulette::Vip, {12.5, 12.5, 12.5, 12.5, 12.5, 12.5, 12.5, 12.5}}};
    SeedRandom(7);
    for (const auto& [wheel, percentages] : wheels) {
        std::array<int, prizeSlots> wins = {};
        for (int i = 0; i < spins; ++i)
            ++wins.at(RouletteManager::ChoosePrizeSlot(wheel, RandomFloat(0, 100)) - 1);
        for (int i = 0; i < prizeSlots; ++i)
            EXPECT_NEAR(100.0 * wins[i] / spins, percentages[i], 0.3) << i + 1;
    }
}

TEST_F(RewardsTest, TheWheelStopsOnWhatItPays) {
    auto& manager = *Singleton<RouletteManager>::get();
    GetPlayerData()->totalRouletteVip = 12;
    SeedRandom(3);
    for (int spin = 0; spin < 12; ++spin) {
        OpenScreen("Wheel");
        GetWallet().ClearResources();
        manager.RequestSpin(Roulette::Vip);
        manager.RequestSpin(Roulette::Vip);
        PlayOn(3.4, 0.05f);

        // The prize that is highest on the screen is under the pointer, so it must be the one that was paid.
        const auto& slots = FindShown("Disc/Prizes")->GetChildren();
        const auto top = std::ranges::min_element(
            slots, {}, [](Object* slot) { return slot->GetChildren()[0]->GetWorldPosition().y; });
        const Specification& prize = FindAsset<RouletteSO>("vip_wheel")->slotPrices[top - slots.begin()];
        EXPECT_EQ(Owned(prize.specificationResource), prize.specificationNumberInteger);
        EXPECT_EQ((*top)->GetChildren()[1]->Get<Label>()->text, Describe(ResourceAmount(prize), "x").amount);
        EXPECT_TRUE(IsScreenOpen("Rewards obtained"));
        CloseScreen("Rewards obtained");
    }
    EXPECT_EQ(GetPlayerData()->totalRouletteVip, 0);
    GetPlayerData()->totalRouletteDaily = 4;
    EXPECT_EQ(manager.GetOffer(Roulette::Daily), SpinOffer::Video) << "the other wheel has not turned";
    manager.RequestSpin(Roulette::Vip);
    EXPECT_FALSE(manager.GetSpinning());
}

TEST_F(RewardsTest, TheDailyWheelRestsAndSavesItsPrizeAsItStarts) {
    DeviceInMemory device;
    auto& manager = *Singleton<RouletteManager>::get();
    int payments = 0;
    GetWallet().OnResourceAdded.Add(
        manager, [&](ResourceConfigurationSO* kind, IdleNumber, int) { payments += kind != kinds::gold; });
    manager.RequestSpin(Roulette::Daily);
    EXPECT_EQ(payments, 1);
    EXPECT_TRUE(device.HoldsEverything());
    PlayOn(4, 0.05f);
    manager.RequestSpin(Roulette::Daily);
    EXPECT_EQ(payments, 1);
    EXPECT_EQ(manager.CountSpinsLeft(Roulette::Daily), 4);

    GetServerSession().networkTime.seconds += 299;
    EXPECT_EQ(manager.GetOffer(Roulette::Daily), SpinOffer::Resting);
    GetServerSession().networkTime.seconds += 1;
    EXPECT_EQ(manager.GetOffer(Roulette::Daily), SpinOffer::Video);

    GetServerSession().networkTime.seconds -= 30 * DateTime::secondsPerDay;  // the clock had been far ahead
    PlayOn(1.1, 0.05f);
    GetServerSession().networkTime.seconds += 300;
    EXPECT_EQ(manager.GetOffer(Roulette::Daily), SpinOffer::Video);
}

// --- Calendar, mail and track ---

TEST_F(RewardsTest, TheCalendarPaysOneDayAndLeavesADayThatItCannotRead) {
    auto& manager = *Singleton<FirstDailyLoginManager>::get();
    DailyLoginDataInstance& calendar = manager.GetCalendar();
    const auto look = [] {
        OpenScreen("Login calendar");
        PlayOn(0.3);
        CloseAllScreens();
        OpenScreen("Login calendar");
        PlayOn(4, 0.05f);
    };
    manager.ProcessDailyReward("gems~0~7~|");  // a reply that was cut off
    look();
    EXPECT_TRUE(calendar.TodayCanClaim);

    manager.ProcessDailyReward("gems~0~300~|gems~x~1~|gems~0~-5~|doc~4~1~|gems~0~9~*gems~0~1~|*");
    ASSERT_EQ(manager.rewards.size(), 4u);
    EXPECT_TRUE(manager.rewards[0] && !manager.rewards[1] && !manager.rewards[2] && manager.rewards[3]);
    look();
    look();
    EXPECT_EQ(Owned(kinds::gems), 300);
    EXPECT_FALSE(calendar.TodayCanClaim);
    calendar.TodayCanClaim = true;
    look();
    EXPECT_EQ(calendar.rewardsClaimed, 1);
    EXPECT_TRUE(calendar.TodayCanClaim);
}

TEST_F(RewardsTest, ASaveThatCountsADayOfTheCalendarHoldsItsReward) {
    auto& manager = *Singleton<FirstDailyLoginManager>::get();
    manager.ProcessDailyReward("gems~0~300~|*");
    manager.ClaimWhileHeWatches();
    PlayOn(1.5, 0.05f);
    ASSERT_EQ(manager.GetCalendar().rewardsClaimed, 1);
    OnPayoutsDue().Raise();
    EXPECT_EQ(Owned(kinds::gems), 300);
    PlayOn(2, 0.05f);
    EXPECT_EQ(Owned(kinds::gems), 300);
}

TEST_F(RewardsTest, TheServerIsNotifiedOfItsMailsOnlyWhenAllArePaid) {
    auto& mailbox = *Singleton<MailboxManager>::get();
    OnResetActionEnded().Raise();
    const auto claimFirstOfTwo = [&] {
        for (const auto& mail : Shared<MailboxClaimableInstanceListSO>().GetItems()) {
            mail->isListedByServer = mail->GetModel()->ID == "MSWelcome" || mail->GetModel()->ID == "MSSorry";
            mail->isClaimed = !mail->isListedByServer;
        }
        mailbox.RequestClaim("MSWelcome");
        EXPECT_FALSE(MailboxManager::IsNoticeDue());
    };
    // A new day, and every return to the main screen, hide the other mail until the server lists it again.
    for (const auto hide : {&OptimizedPersistenceManager::RefreshMailBox,
                            &OptimizedPersistenceManager::SetExcludedMailboxPrefs}) {
        claimFirstOfTwo();
        hide();
        EXPECT_FALSE(MailboxManager::IsNoticeDue());
    }
    claimFirstOfTwo();
    mailbox.RequestClaim("MSSorry");
    EXPECT_TRUE(MailboxManager::IsNoticeDue());
}

TEST_F(RewardsTest, TheServerClosesItsMailOnlyOnceItHasThePayment) {
    DeviceInMemory device;
    PersistencyManager::get()->databaseSave = true;
    Create("Client", nullptr, [](Object& object) { object.Add<ClientServerConnection>(); });
    Reply toSave = {500, ""}, toNotice = {500, ""};
    int notices = 0;
    ServeDirectly("", [&](const Request& request) {
        if (request.path.ends_with("/Validation")) return toSave;
        if (request.path.ends_with("/Get/MailboxRewards")) return Reply{200, "MSWelcome~"};
        if (!request.path.ends_with("/Post/MailboxRewards")) return Reply{200, ""};
        ++notices;
        return toNotice;
    });
    const auto playOn = [] {
        ForceSaveAll();
        OnResetActionEnded().Raise();  // as after every return to the main screen
        PlayOn(2);
    };
    playOn();
    Singleton<MailboxManager>::get()->RequestClaim("MSWelcome");
    playOn();
    EXPECT_EQ(notices, 0) << "the payment could still be lost";
    toSave = {200, saveStored};
    playOn();
    EXPECT_EQ(notices, 1);
    toNotice = {200, ""};
    playOn();
    EXPECT_EQ(notices, 2) << "the first notice had failed";
    ServeDirectly("", {});
}

TEST_F(RewardsTest, ClaimAllTakesLettersAndLeavesVideosAndLockedMail) {
    auto& mailbox = *Singleton<MailboxManager>::get();
    const auto list = [&] {
        std::string ids;
        for (const auto* mail : mailbox.ListMails()) ids += mail->GetModel()->ID + " ";
        return ids;
    };
    const auto nextDay = [] {
        DailyReset();
        OnResetActionEnded().Raise();
    };
    nextDay();
    EXPECT_EQ(list(), "MDGift MDLetter MDVideo ");
    mailbox.ClaimAll();
    mailbox.ClaimAll();
    mailbox.RequestClaim("MDBossRush");
    EXPECT_EQ(Owned(kinds::gems),
              RewardOf<MailboxClaimableModelSO>("MDGift") + RewardOf<MailboxClaimableModelSO>("MDLetter"));
    EXPECT_EQ(list(), "MDLetter MDVideo ");
    mailbox.DeleteRead();
    EXPECT_EQ(list(), "MDVideo ");

    AddResource({kinds::goldKeys, 10 - GetOwned(kinds::goldKeys).amountInteger});
    AddResource({kinds::bossKeys, 9 - GetOwned(kinds::bossKeys).amountInteger});
    for (const auto& hero : GetPlayerData()->charactersList) {
        if (!hero->IsUnlocked) hero->levelAttributeInstance->currentLevel = 100;
    }
    nextDay();
    EXPECT_EQ(list(), "MDGift MDLetter MDVideo MDBossRush ");
    GetPlayerData()->currentPlayerCharacter->levelAttributeInstance->currentLevel = 100;
    nextDay();
    EXPECT_EQ(list(), "MDGift MDLetter MDPromoChest MDVideo MDBossRush ");
}

TEST_F(RewardsTest, TheTrackPaysOnceAndOnlyForStagesThatWereReached) {
    auto& track = *Singleton<ProgressionRewardsManager>::get();
    for (const char* id : {"normal_8", "normal_8", "hard_2"}) track.GiveReward(id);
    EXPECT_EQ(Owned(kinds::gems),
              FindAsset<ProgressionRewardsLootSO>("normal_8")->rewardResource.specificationNumberInteger);
    for (const auto& hero : GetPlayerData()->charactersList) {
        EXPECT_EQ(hero->IsUnlocked, hero->GetModel()->ID == "bison" || hero->GetModel()->defaultUnlocked);
    }
}

TEST_F(RewardsTest, TheTrackOpensAtAForgottenReward) {
    GetPlayerData()->maxGlobalLevelProgression.currentLevelDifficulty =
        FindAsset<GlobalLevelDifficultySO>("extreme");
    for (const auto& loot : GetPlayerData()->ProgressionRewardsLootInstancesList)
        loot->isClaimed = loot->GetModel()->ID != "normal_5";
    OpenScreen("Reward track");
    PlayOn(1);
    const Object* claim = FindControl("normal_5/Claim");
    ASSERT_TRUE(claim);
    EXPECT_EQ(std::ranges::count(ListControls(), claim, &Control::object), 1) << "out of sight";
}

// --- Flying rewards ---

TEST_F(RewardsTest, TheCountersComeInFrontOfAWindowWhileRewardsFlyToThem) {
    const Object& gems = *FindShown("More gems")->GetParent();
    const Label& amount = *gems.GetInChildren<Label>();
    const auto isRaised = [&] { return FindShown("More gems")->GetWorldPosition().y < 70; };
    OpenScreen("Mailbox");
    PlayOn(0.5);
    const Object& mailbox = *FindShown("Mailbox");
    const std::string before = amount.text;

    AddResource({kinds::gems, 100});
    FlyReward(kinds::gems->resourceIcon, mailbox);
    PlayOn(0.5);
    EXPECT_TRUE(isRaised());
    EXPECT_GT(gems.GetInParents<Canvas>()->sortOrder, mailbox.Get<Canvas>()->sortOrder);
    EXPECT_NE(FindObstacle("More gems"), "") << "touches are meant for the window";
    EXPECT_EQ(amount.text, before) << "the icons are still on their way";
    PlayOn(0.5);
    EXPECT_EQ(amount.text, std::to_string(GetOwned(kinds::gems).amountInteger));
    PlayOn(1.5);
    EXPECT_FALSE(isRaised());

    FlyReward(kinds::bossKeys->resourceIcon, mailbox);  // into the bag
    PlayOn(0.5);
    EXPECT_TRUE(isRaised());
    CloseScreen("Mailbox");
    PlayOn(0.3);
    EXPECT_FALSE(isRaised());
    EXPECT_EQ(FindObstacle("More gems"), "");
}

// --- Leaderboards ---

std::string Rank(Leaderboard board, const char* id, const std::string& reply) {
    Shared<LeaderboardsSO>().SetLeaderboard(id, reply);
    std::string rows;
    for (const RankedUser& row : Shared<LeaderboardsSO>().GetRows(board)) {
        rows += fmt::format("{}.{}={} ", row.Position, row.Username, row.Value);
    }
    return rows;
}

TEST_F(RewardsTest, BoardsAreRankedAndBadRowsAreLeftOut) {
    const struct {
        Leaderboard board;
        const char *id, *reply, *ranked;
    } cases[] = {
        {Leaderboard::Power, "TotalPowerData",
         "a~1~1.2B~|b~2~9.5B~|c~3~9.5B~|d~4~3N~|e~5~2P~|f~6~much?~|g~7~~|",
         "1.e=2P 2.d=3N 3.b=9.5B 3.c=9.5B 5.a=1.2B "},
        {Leaderboard::Mine, "MineMaxDepth",
         "x~9~40~|a~1~40~|e~5~40~|~2~99~|b~2~1.5~|short|c~3~-1~|d~4~41~|cut~8~77~",
         "1.d=41 2.e=40 3.a=40 4.x=40 "},
        {Leaderboard::Progression, "MaxProgressionData",
         "a~1~hard~10~10~|b~2~extreme~1~1~|c~3~hard~3~4~|d~4~nowhere~1~1~|e~5~hard~x~1~|f~6~hard~3|",
         "1.b=200 2.a=199 3.c=123 "},
        {Leaderboard::Mine, "MineMaxDepth", "", ""},
        {Leaderboard::Progression, "MaxProgressionData", "|", ""},
        {Leaderboard::Power, "TotalPowerData", "<html>Bad gateway</html>", ""},
    };
    for (const auto& one : cases) EXPECT_EQ(Rank(one.board, one.id, one.reply), one.ranked) << one.reply;
}

TEST_F(RewardsTest, OnASlowLineTheWeeklyBoardsWaitForTheirGroup) {
    Create("Client", nullptr, [](Object& object) { object.Add<ClientServerConnection>(); });
    bool isInGroup = false;
    ServeDirectly("", [&](const Request& request) {
        if (request.path.ends_with("/AddUserToGroup")) FinishAfter(0.04, [&] { isInGroup = true; });
        if (request.path.ends_with("/Group")) return isInGroup ? Reply{200, "Ann~1~5~rook|"} : Reply{404, ""};
        return Reply{200, ""};
    });
    OnResetActionEnded().Raise();
    PlayOn(1);
    ServeDirectly("", {});
    EXPECT_EQ(Shared<LeaderboardsSO>().GetRows(Leaderboard::WeeklyMine).size(), 1u);
}

TEST_F(RewardsTest, AGlobalBoardKeepsAHundredAndThePlayer) {
    std::string reply = "Me~me~1~rook|";
    for (int i = 2; i <= 250; ++i) reply += fmt::format("<size=900>{0}~{0}~{0}~nobody|", i);
    EXPECT_TRUE(Rank(Leaderboard::Mine, "MineMaxDepth", reply).ends_with("=151 250.Me=1 "));
    Rank(Leaderboard::WeeklyMine, "WeeklyMinedTiles", reply);
    EXPECT_EQ(Shared<LeaderboardsSO>().GetRows(Leaderboard::WeeklyMine).size(), 250u);

    OpenScreen("Leaderboard", "Mine");
    PlayOn(0.5);
    EXPECT_TRUE(FindShown("Foot/Own row"));
    EXPECT_EQ(FindLayoutFaults(), std::vector<std::string>());
    EXPECT_EQ(Shared<LeaderboardsSO>().GetRows(Leaderboard::Mine).back().Position, 250)
        << "the player's real position, not the 101st";
}

TEST_F(RewardsTest, AllEightBoardsShowThePlayersValuesOfThisMoment) {
    auto& ranked = Shared<RankableVariablesSO>();
    Shared<MineInstanceListSO>().GetUnique()->mineMaxDepth = 11;
    AddResource({kinds::population, 12});
    ranked.worldBossRecordDmg = Big(13000);
    ranked.worldBossScore = 14;
    ranked.weeklyMinedTiles = 15;
    ranked.weeklyPopsObtained = 16;
    const std::pair<const char*, std::string> boards[leaderboardCount] = {
        {"TotalPowerData", CalculateTotalPower(PowerFor::Leaderboard).ToString()},
        {"MineMaxDepth", "11"},
        {"TotalPopulationObtained", "12"},
        {"MaxProgressionData", "70"},
        {"WorldBossRecordDmg", "13A"},
        {"TotalWorldBossScore", "14"},
        {"WeeklyMinedTiles", "15"},
        {"WeeklyPopulationObtained", "16"}};
    auto& received = Shared<LeaderboardsSO>();
    for (const auto& [id, value] : boards) {
        const bool isPosition = value == "70";
        received.SetLeaderboard(id,
                                isPosition ? "Ann~1~normal~2~1~|Old~me~normal~1~1~|" : "Ann~1~1~|Old~me~0~|");
    }
    received.UpdateRealTimeUserValues();
    for (int i = 0; i < leaderboardCount; ++i) {
        const RankedUser& first = received.GetRows(static_cast<Leaderboard>(i)).at(0);
        EXPECT_EQ(std::tie(first.Position, first.Username, first.Value),
                  std::tuple(1, GetPlayerProfile()->playerName, boards[i].second));
    }
}

}  // namespace
