#include <map>

#include "ads/ads_manager.h"
#include "battle/campaign/global_level_manager.h"
#include "battle/spawn_manager.h"
#include "characters/player_character_gear_manager.h"
#include "liveops/quests/daily_challenge_manager.h"
#include "liveops/quests/daily_quest_system_manager.h"
#include "liveops/resets/reset_steps.h"
#include "main_mode.h"
#include "player/resources_manager.h"
#include "records/cards/chests.h"
#include "records/cards/summons.h"
#include "records/liveops/calendars.h"
#include "records/modes/dungeons.h"
#include "records/modes/mine.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/preference_names.h"
#include "records/shared.h"
#include "records/specialops/special_ops.h"
#include "records/stats/statistics.h"
#include "records/upgrades/blessings.h"
#include "records/upgrades/research.h"
#include "stats/player_statistics_upgrade_manager.h"
#include "widgets/badges.h"

namespace {

using Daily = DailyQuestType;
using Challenge = DailyChallengeQuestType;

DailyQuestSystemManager& Manager() { return *Singleton<DailyQuestSystemManager>::get(); }
DailyChallengeManager& ChallengeManager() { return *Singleton<DailyChallengeManager>::get(); }
int Gems() { return GetOwned(kinds::gems).amountInteger; }

// Returns the progress of the first quest of each kind.
std::map<Daily, int> ReadDaily() {
    std::map<Daily, int> amounts;
    for (const auto& quest : Shared<DailyQuestInstanceListSO>().GetItems())
        amounts.emplace(quest->QuestType(), quest->currentAmount);
    return amounts;
}
std::map<Challenge, int> ReadChallenge() {
    std::map<Challenge, int> amounts;
    for (const auto* quest : GetDailyChallenge().ListQuests())
        amounts.emplace(quest->GetModel()->type, quest->currentAmount);
    return amounts;
}

void Upgrade(const char* id) {
    AddResource({kinds::gold, Big(1e9)});
    StatisticInstance& statistic = *GetPlayerData()->GetStatistic(FindAsset<StatisticSO>(id));
    statistic.locked = false;
    Singleton<PlayerStatisticsUpgradeManager>::get()->UpgradeStatistic(statistic);
}

void ComeBackWithWin(const char* level) {
    GetSpecialOpsMap()->FindLevel(FindAsset<InteractiveLevelSO>(level))->isCompleted = true;
    preferences::SetInt(preferences::hasWonSpecialOps, 1);
    OnResetActionEnded().Raise();
    PlayOn(0.02);
}

void ClaimFirstDailyQuest() {
    Manager().UpdateQuestsCounters(Daily::Clear_Stages);
    Manager().RequestClaim("daily_stages");
}

using DailyQuestsTest = MainModeTest;

TEST_F(DailyQuestsTest, EveryKindOfQuestIsCountedByItsEventAndByNoOther) {
    struct Case {
        void (*happen)();
        std::map<Daily, int> daily;  // the progress that this event adds
        std::map<Challenge, int> challenge;
    };
    const Case cases[] = {
        {[] { Singleton<GlobalLevelManager>::get()->OnStageCleared.Raise(); },
         {{Daily::Clear_Stages, 1}},
         {}},
        {[] { Singleton<SpawnManager>::get()->OnDefeatedEnemy.Raise(true); },
         {{Daily::Defeat_Enemies, 1}},
         {}},
        {[] { Manager().RequestClaim("daily_stages"); }, {{Daily::Complete_Daily_Quests, 1}}, {}},
        {[] { OnBossRushCompleted().Raise(); },
         {{Daily::Clear_Boss_Rush, 1}},
         {{Challenge::Clear_Boss_Rush, 1}}},
        {[] { OnGoldRushCompleted().Raise(); },
         {{Daily::Clear_Gold_Rush, 1}},
         {{Challenge::Clear_Gold_Rush, 1}}},
        {[] { OnZombieKingCompleted().Raise(); },
         {{Daily::Clear_Zombie_King, 1}},
         {{Challenge::Clear_Zombie_King, 1}}},
        {[] { AdsManager::OnVideoCounted().Raise(); }, {{Daily::Watch_Ads, 1}}, {{Challenge::Watch_Ads, 1}}},
        {[] { OnSummonLittle().Raise(*FindShopSection("gear")); },
         {{Daily::Summon_Items, 11}},
         {{Challenge::Summon_Gear, 11}}},
        {[] { OnSummonAd().Raise(*FindShopSection("skills")); },
         {{Daily::Summon_Items, 11}},
         {{Challenge::Summon_Skill, 11}}},
        // The summon gives 35 cards. The two summons above have brought the daily quest to 22 of 35, so only
        // 13 count for it.
        {[] { OnSummonBig().Raise(*FindShopSection("companions")); },
         {{Daily::Summon_Items, 13}},
         {{Challenge::Summon_Companion, 35}}},
        {[] { ComeBackWithWin("IM1_Z1_L6"); },
         {{Daily::Clear_Special_Ops, 1}},
         {{Challenge::Complete_Zazozidoza, 1}}},
        {[] { ComeBackWithWin("IM1_Z2_L1"); }, {}, {{Challenge::Complete_Deadplains, 1}}},
        {[] { Upgrade("attack"); }, {}, {{Challenge::Enhance_Atk, 1}}},
        {[] { Upgrade("health"); }, {}, {{Challenge::Enhance_Hp, 1}}},
        {[] { Upgrade("critical_chance"); }, {}, {{Challenge::Enhance_CritChance, 1}}},
        {[] { Upgrade("double_shot"); }, {}, {{Challenge::Enhance_DoubleShot, 1}}},
        {[] { OnMinedTile().Raise(); }, {}, {{Challenge::Destroy_Mine_Tiles, 1}}},
        {[] { OnFlyingChestClaimed().Raise(); }, {}, {{Challenge::Open_Flying_Chest, 1}}},
        {[] { OnBlessingObtained().Raise(); }, {}, {{Challenge::Receive_Blessing, 1}}},
        {[] { OnCharacterEnhanced().Raise(); }, {}, {{Challenge::Enhance_Character, 1}}},
        {[] {
             GetPlayerData()->researchInstances.front()->levelResearch = 1;
             OnResearchCompleted().Raise();
         },
         {},
         {{Challenge::Complete_Research, 1}}},
        {[] {
             GetPlayerData()->globalLevelProgression.currentRound = 3;
             Singleton<GlobalLevelManager>::get()->OnBossClearedAndStageStarted.Raise();
         },
         {},
         {{Challenge::Try_Level, 1}}},
    };
    ASSERT_EQ(ReadDaily().size(), NamesOf(Daily::None).size() - 1);
    ASSERT_EQ(ReadChallenge().size(), NamesOf(Challenge::Try_Level).size());
    for (const Case& one : cases) {
        SCOPED_TRACE(&one - cases);
        auto daily = ReadDaily();
        auto challenge = ReadChallenge();
        for (const auto [type, added] : one.daily) daily[type] += added;
        for (const auto [type, added] : one.challenge) challenge[type] += added;
        one.happen();
        EXPECT_EQ(ReadDaily(), daily);
        EXPECT_EQ(ReadChallenge(), challenge);
    }
    EXPECT_EQ(preferences::GetInt(preferences::hasWonSpecialOps), 0);

    DailyReset();
    EXPECT_EQ(ReadChallenge()[Challenge::Weekly_Login], 1);
    EXPECT_EQ(ReadDaily()[Daily::Summon_Items], 0);
}

TEST_F(DailyQuestsTest, AQuestPaysOnceAndOnlyWhenItIsDoneAndListed) {
    const int before = Gems();
    Manager().RequestClaim("daily_stages");
    OnBossRushCompleted().Raise();  // this quest's dungeon is still locked
    Manager().RequestClaim("daily_boss_rush");
    EXPECT_EQ(Gems(), before);
    EXPECT_FALSE(IsBadgeOn("Daily quests"));
    ClaimFirstDailyQuest();
    ClaimFirstDailyQuest();
    EXPECT_EQ(Gems(), before + RewardOf<DailyQuestSO>("daily_stages"));
}

TEST_F(DailyQuestsTest, WhatCanBeClaimedComesFirstAndTheBonusAfterTheOthers) {
    ClaimFirstDailyQuest();
    Manager().UpdateQuestsCounters(Daily::Complete_Daily_Quests, 6);
    const auto quests = DailyQuestSystemManager::ListQuests();
    EXPECT_EQ(quests[0]->GetModel()->ID, "daily_four_quests");
    EXPECT_EQ(quests[1]->GetModel()->ID, "daily_bonus");
    EXPECT_EQ(quests.back()->GetModel()->ID, "daily_stages");
    EXPECT_TRUE(IsBadgeOn("Daily quests") && !IsBadgeOn("Daily quests video"));
    Manager().RequestClaim("daily_four_quests");
    EXPECT_TRUE(!IsBadgeOn("Daily quests") && IsBadgeOn("Daily quests video"));
}

TEST_F(DailyQuestsTest, TheChallengePaysOnlyForOpenDaysAndReachedMilestones) {
    DailyChallengeInstance& challenge = GetDailyChallenge();
    for (const auto& milestone : challenge.rewardInstances.GetItems()) {
        for (const int missing : {1, 0}) {
            challenge.totalQuestsCompleted = milestone->GetModel()->targetAmount - 1 - missing;
            ChallengeManager().quests.OnClaimedQuest.Raise();
            EXPECT_EQ(std::exchange(milestone->isCompleted, false), missing == 0);
        }
    }
    for (const auto& milestone : challenge.rewardInstances.GetItems()) milestone->isCompleted = false;
    challenge.totalQuestsCompleted = 0;
    const auto claimAll = [&] {
        for (auto* quest : challenge.ListQuests()) ChallengeManager().quests.ClaimUnit(quest->GetModel()->ID);
        for (int i = 0; i < challenge.rewardInstances.GetCount(); ++i) ChallengeManager().ClaimReward(i);
    };
    GetPlayerData()->maxGlobalLevelProgression.currentRound = 2;
    for (auto* quest : challenge.ListQuests()) quest->AddStep(1000);
    for (auto* quest : AllAssets<DailyChallengeQuestSO>()) quest->reward = {kinds::gems, {}, 50};
    for (auto* milestone : AllAssets<DailyChallengeRewardSO>()) {
        if (milestone->reward.specificationResource == kinds::gems)
            milestone->reward.specificationNumberInteger = 100 * milestone->targetAmount;
    }
    const int before = Gems();
    DailyReset();
    claimAll();
    claimAll();
    EXPECT_EQ(challenge.totalQuestsCompleted, 5);
    EXPECT_EQ(Gems(), before + 5 * 50 + 500);
    EXPECT_TRUE(challenge.active);

    for (int day = 2; day <= 8; ++day) DailyReset();
    claimAll();
    EXPECT_EQ(Gems(), before + 35 * 50 + 500 + 1500 + 3500);
    const DailyChallengeSO& model = *challenge.GetModel();
    for (const auto& gift : {FindPlayerCard(model.giftWeapon), FindPlayerCard(model.giftHelmet),
                             FindPlayerCard(model.giftCompanion)})
        EXPECT_GE(gift->Level->currentAmount, FindAsset<DailyChallengeRewardSO>("points_30")->giftQuantity);
    EXPECT_FALSE(challenge.active);
}

}  // namespace
