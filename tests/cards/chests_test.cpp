#include "records/cards/chests.h"

#include "ads/ads_manager.h"
#include "cards/chests/chest_earnings.h"
#include "cards/chests/chest_manager.h"
#include "cards/chests/flying_chest_manager.h"
#include "engine/interface/controls.h"
#include "framework/server_session.h"
#include "main_mode.h"
#include "platform/preferences.h"
#include "platform/services/notifications.h"
#include "player/resources_manager.h"
#include "records/cards/summons.h"
#include "records/liveops/quests.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/player/player_cards.h"
#include "records/player/resource_kinds.h"
#include "savecodec/optimized_persistence_manager.h"
#include "startup/services/push_notifications_manager.h"
#include "stats/stat_sources.h"

namespace {

// For each minute, the chests pay 3.5 % of what the first stage pays: 10 waves of 2 zombies, and 11.5 gold
// for each zombie.
constexpr double goldPerMinute = 8.05;

struct ChestsTest : MainModeTest {
    void SetUp() override {
        GetServerSession().networkTime = *DateTime::From({2026, 3, 15});
        MainModeTest::SetUp();
        GetPlayerData()->maxGlobalLevelProgression.currentRound = 2;  // opens the chests
    }
    void TearDown() override {
        MainModeTest::TearDown();
        GetServerSession() = {};
    }
    static ChestInstance& Chest() { return *GetPlayerData()->currentChest; }
    static int CountCopies(const Cards& cards) {
        int copies = 0;
        for (const auto& card : cards) copies += card->Level->currentAmount;
        return copies;
    }
};

TEST_F(ChestsTest, PaysForTheMinutesAwayOnce) {
    struct Case {
        std::int64_t secondsAway;
        int minutes, cards;
    };
    const Case cases[] = {{0, 0, 0},          {599, 0, 0},         {600, 10, 1},          {3599, 59, 1},
                          {300 * 60, 300, 4}, {720 * 60, 720, 12}, {90 * 86400, 720, 12}, {-3600, 0, 0}};
    for (const Case& row : cases) {
        const double gold = GetOwned(kinds::gold).amountIdleNumber.ToDouble();
        const int copies = CountCopies(GetPlayerCards(CardKind::Gear));
        Chest().oldDate = TarselDateTimeParser::DateTimeUtcNow() - row.secondsAway;
        for (int press = 0; press < 2; ++press) Singleton<ChestManager>::get()->OpenChest();
        EXPECT_NEAR(GetOwned(kinds::gold).amountIdleNumber.ToDouble() - gold, row.minutes * goldPerMinute,
                    0.6)
            << row.secondsAway;
        EXPECT_EQ(CountCopies(GetPlayerCards(CardKind::Gear)) - copies, row.cards) << row.secondsAway;
    }
    EXPECT_EQ(CalculateEarnings(0).value, 0);
    EXPECT_NEAR(CalculateEarnings(30, 4.5f).ToDouble(), 30 * goldPerMinute * 4.5 / 2, 0.01);
    Raise(Shared<StatSourcesSO>().goldEarningStatistic, 50);
    EXPECT_NEAR(CalculateEarnings(30, 2).ToDouble(), 30 * goldPerMinute * 1.5, 0.01);
}

TEST_F(ChestsTest, KeepsWhatItHoldsDuringALessonAndWhileItIsLocked) {
    Chest().oldDate = TarselDateTimeParser::DateTimeUtcNow() - 3600;
    GetLessonState().funnelState = true;
    Singleton<ChestManager>::get()->OpenChest();
    GetLessonState().funnelState = false;
    GetPlayerData()->maxGlobalLevelProgression.currentRound = 1;
    Singleton<ChestManager>::get()->OpenChest();
    GetPlayerData()->maxGlobalLevelProgression.currentRound = 2;
    SetRemoteValues(R"({"OfflineChest": false})");
    Singleton<ChestManager>::get()->OpenChest();
    EXPECT_GE(Chest().CalculateOfflineTime(), 60);
}

TEST_F(ChestsTest, TheIdleChestAppearsWithoutMovingAnotherButton) {
    Reach(9, 1);
    PlayOn(1);
    const auto listPlaces = [] {
        std::map<std::string, Vec2> places;
        for (const Control& control : ListControls()) {
            if (control.object->GetInParents<Canvas>()->GetObject().name == "Side buttons")
                places[control.Name()] = control.area.Center();
        }
        return places;
    };
    const std::map<std::string, Vec2> before = listPlaces();
    Chest().oldDate = TarselDateTimeParser::DateTimeUtcNow() - 3600;
    PlayOn(1);
    std::map<std::string, Vec2> after = listPlaces();
    EXPECT_EQ(after.erase("Chest"), 1u);
    EXPECT_EQ(after, before);
}

TEST_F(ChestsTest, OneReminderComesWhenItIsFullAgain) {
    Create("Reminders", nullptr, [](Object& object) { object.Add<PushNotificationsManager>(); });
    PlayOn(3);
    CancelAllNotifications();
    for (int opening = 0; opening < 2; ++opening) {
        Chest().oldDate = TarselDateTimeParser::DateTimeUtcNow() - 3600;
        Singleton<ChestManager>::get()->OpenChest();
    }
    ASSERT_EQ(GetScheduledNotifications().size(), 1u);
    const LocalNotification& reminder = GetScheduledNotifications().begin()->second;
    EXPECT_EQ(reminder.title, "The idle chest is full");
    EXPECT_EQ(reminder.text, "Receive 5.8A gold and continue saving the world!");
    const DecomposedDateTime& time = FindAsset<PushNotificationSO>("idle_chest_complete")->time;
    EXPECT_EQ(std::pair(time.day, time.hour), std::pair(15, 12));
    GetServerSession().networkTime = *DateTime::From({2026, 3, 14, 19});
    PlayOn(2);
    EXPECT_EQ(std::pair(time.day, time.hour), std::pair(15, 7))
        << "the clock went back, so it fills from now on";

    RemindAt(*FindAsset<PushNotificationSO>("idle_chest_complete"), TarselDateTimeParser::DateTimeUtcNow());
    EXPECT_TRUE(GetScheduledNotifications().empty()) << "a reminder that is already due cancels the old one";
}

TEST_F(ChestsTest, HoldsFewDifferentCardsOfItsOwnRaritiesAndNoTags) {
    OptimizedPersistenceManager::ImportSummonProbabilities("1~30~30~0.9~19.1~10~10~0~|*");
    for (int chest = 0; chest < 50; ++chest) {
        const Cards cards = Chest().GetModel()->GenerateChestCards(40, 3);
        EXPECT_EQ(cards.size(), 3u);
        EXPECT_EQ(CountCopies(cards), 40);
        for (const auto& card : cards) {
            EXPECT_NE(card->GearTypeValue(), tagTypeValue);
            EXPECT_NE(card->Tier(), RaritySO::Rare) << "less than one in a hundred";
            EXPECT_LE(card->Tier(), RaritySO::Epic);
        }
    }
    OptimizedPersistenceManager::ImportSummonProbabilities("1~100~0~0~0~0~0~0~|2~0~100~0~0~0~0~0~|*");
    FindShopSection("gear")->levelAttributeInstance->currentLevel = 2;
    for (const auto& card : Chest().GetModel()->GenerateChestCards(40, 3)) {
        EXPECT_EQ(card->Tier(), RaritySO::Uncommon) << "the odds are those of the level of gear summons";
    }
}

TEST_F(ChestsTest, TheBonusIsAPartOfAFullChestAndRestsAfterwards) {
    Chest().GetModel()->bonusCardsLimit = 1;
    const ChestContents bonus = Singleton<ChestManager>::get()->GetBonusContents();
    EXPECT_NEAR(bonus.gold.ToDouble(), 720 * goldPerMinute / 3, 0.01);
    EXPECT_EQ(CountCopies(bonus.cards), 12 / 2);
    EXPECT_EQ(Singleton<ChestManager>::get()->GetBonusContents().cards, bonus.cards);

    EXPECT_EQ(Chest().GetTimeToUnlock(), 0);
    for (const auto& [secondsAgo, left] :
         {std::pair(0, 240), {239 * 60 + 30, 1}, {240 * 60, 0}, {-86400, 240}}) {
        Chest().lastBonusDate = TarselDateTimeParser::DateTimeUtcNow() - secondsAgo;
        EXPECT_EQ(Chest().GetTimeToUnlock(), left) << secondsAgo;
    }
    PlayOn(1.1);
    EXPECT_EQ(Chest().lastBonusDate, TarselDateTimeParser::DateTimeUtcNow()) << "the clock was ahead";
}

TEST_F(ChestsTest, FlyingChestsHoldGemsWhileTheMissionAsksForSummons) {
    FlyingChestSO& model = *FindAsset<FlyingChestSO>("flying_chest");
    model.maximumProbabilityQuestsList = {GetCurrentQuest()->GameplayQuestType()};
    for (int chest = 0; chest < 30; ++chest) EXPECT_EQ(GenerateRandomFlyingChest(), FlyingChestType::gem);

    model.maximumProbabilityQuestsList.clear();
    int golden = 0;
    for (int chest = 0; chest < 1000; ++chest) golden += GenerateRandomFlyingChest() == FlyingChestType::gold;
    EXPECT_NEAR(golden, 500, 100);
}

TEST_F(ChestsTest, FlyingGoldIsThatOfTheStageOnWhichItIsCaught) {
    FlyingChestManager& sky = *Singleton<FlyingChestManager>::get();
    sky.Spawn(FlyingChestType::gold);
    PlayOn(2);
    GetPlayerData()->globalLevelProgression.currentStage = 9;
    ASSERT_EQ(PressControl("Winged chest"), "");
    PlayOn(0.2f);
    const int minutes = FindAsset<FlyingChestSO>("flying_chest")->rewardInMinutes;
    EXPECT_EQ(sky.GetOffer().reward.ToString(), CalculateEarnings(minutes).ToWhole().ToString());
}

TEST_F(ChestsTest, ChestsFlyOnceTheyAreUnlockedAndNeverBeforeTheirTime) {
    FlyingChestManager& sky = *Singleton<FlyingChestManager>::get();
    FlyingChestSO& model = *FindAsset<FlyingChestSO>("flying_chest");
    DateTime& now = GetServerSession().networkTime;
    const auto claim = [&](int interval) {  // from now on, chests come at least `interval` seconds apart
        model.minTimeSeconds = interval;
        sky.TakeForVideo();
        PlayOn(0.2);
        sky.MoveOut();
        PlayOn(2);
    };
    Create("Videos", nullptr, [](Object& object) { object.Add<AdsManager>(); });
    preferences::SetInt("NoAds", 1);
    Player().maxGlobalLevelProgression.currentRound = 1;
    now = now + model.maxTimeSeconds;
    PlayOn(2);
    EXPECT_FALSE(sky.ChestIsFlying());
    Player().maxGlobalLevelProgression.currentRound = 9;
    PlayOn(2);
    EXPECT_TRUE(sky.ChestIsFlying());

    claim(model.maxTimeSeconds);
    sky.Spawn(FlyingChestType::gem);
    claim(1);  // the wait that has already begun keeps its length
    now = now + (model.maxTimeSeconds - 1);
    PlayOn(2);
    EXPECT_FALSE(sky.ChestIsFlying());
    now = now + 1;
    PlayOn(2);
    EXPECT_TRUE(sky.ChestIsFlying());
}

TEST_F(ChestsTest, AChestThatWasSentAwayDoesNotCutTheNextFlightShort) {
    FlyingChestManager& sky = *Singleton<FlyingChestManager>::get();
    sky.Spawn(FlyingChestType::gem);
    PlayOn(3);
    sky.MoveOut();
    PlayOn(1.5);
    EXPECT_FALSE(sky.ChestIsFlying());

    sky.MoveOut();
    sky.Spawn(FlyingChestType::gold);
    PlayOn(15);
    EXPECT_TRUE(sky.ChestIsFlying());
    PlayOn(2);
    EXPECT_FALSE(sky.ChestIsFlying());
}

}  // namespace
