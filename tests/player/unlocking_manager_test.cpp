#include "player/unlocking_manager.h"

#include <gtest/gtest.h>

#include "records/player/player.h"
#include "records/player/unlocking.h"
#include "records/shared.h"
#include "records/specialops/special_ops.h"
#include "records/stats/statistics.h"
#include "the_player.h"

namespace {

struct UnlockingTest : testing::Test {
    GlobalLevelDifficultySO normal, hard;
    PlayerGameplayDataInstance* player = nullptr;

    void SetUp() override {
        LoadContent({{"game.json", R"({
            "PlayerProfileSO": {"p": {"_playerDataSO": "d"}},
            "PlayerGameplayDataSO": {"d": {"statistics": ["attack"]}},
            "ResourceConfigurationSO": {
                "gold": {"resourceName": "Gold", "resourceIcon": "coin", "resourceType": "isIdleNumber"}},
            "StatisticSO": {"attack": {"nameStatistic": "Attack", "maxLevel": 100, "currencyPurchase": "gold",
                "formula": {"costValue": 1, "pricePower": 2}}},
            "GameplayQuestUpgradeDefeatEnemies": {"kill": {}},
            "GameplayQuestSO": {
              "q1": {"gameplayQuestType": "kill", "rewards": [{"specificationResource": "gold"}]},
              "q2": {"gameplayQuestType": "kill", "rewards": [{"specificationResource": "gold"}]},
              "q3": {"gameplayQuestType": "kill", "rewards": [{"specificationResource": "gold"}]}},
            "InteractiveMapSO": {"IM1": {"mapZones": ["Z1"]}},
            "InteractiveZoneSO": {"Z1": {"zoneLevels": ["L1", "L2"]}},
            "InteractiveLevelSO": {"L1": {}, "L2": {}}})"}});
        normal.difficultyName = "Normal";
        hard.difficultyName = "Hard";
        hard.difficultyTier = 2;
        player = BeginNewPlayer();
        player->maxGlobalLevelProgression = At(normal, 3, 5, 2);
    }
    GlobalLevelProgression At(GlobalLevelDifficultySO& difficulty, int round, int stage, int wave = 1) {
        GlobalLevelProgression position;
        position.currentLevelDifficulty = &difficulty;
        position.currentRound = round;
        position.currentStage = stage;
        position.currentWave = wave;
        return position;
    }
};

TEST_F(UnlockingTest, CampaignLocksCompareTierRoundStageAndWave) {
    struct Case {
        GlobalLevelProgression wanted;
        bool checkWave, open;
    };
    const Case cases[] = {
        {At(normal, 3, 5, 3), false, true}, {At(normal, 3, 5, 3), true, false},
        {At(normal, 3, 5, 2), true, true},  {At(normal, 3, 6), false, false},
        {At(normal, 2, 9), false, true},    {At(normal, 4, 1), false, false},
        {At(hard, 1, 1), false, false},
    };
    for (const Case& lock : cases) {
        UnlockingSpecification condition;
        condition.wayToUnlock = UnlockingTypeSO::Level;
        condition.Level = lock.wanted;
        condition.CheckWave = lock.checkWave;
        EXPECT_EQ(UnlockingManager::CheckIfUnlock(condition), lock.open)
            << lock.wanted.currentRound << "-" << lock.wanted.currentStage << " " << lock.wanted.currentWave;
    }
    EXPECT_TRUE(UnlockingManager::CheckIfUnlock(At(normal, 3, 5, 5)));
}

TEST_F(UnlockingTest, OtherLocksAskForAQuestAStatisticOrAMission) {
    UnlockingSpecification quest, statistic, mission;
    quest.wayToUnlock = UnlockingTypeSO::Quest;
    quest.Quest = 2;
    EXPECT_FALSE(UnlockingManager::CheckIfUnlock(quest));
    player->questConfiguration.instances[0]->IsClaimed = true;
    EXPECT_TRUE(UnlockingManager::CheckIfUnlock(quest));

    statistic.wayToUnlock = UnlockingTypeSO::Stat;
    statistic.StatRequired = FindAsset<StatisticSO>("attack");
    statistic.StatLevel = 10;
    player->Statistics[0]->level = 8;
    EXPECT_FALSE(UnlockingManager::CheckIfUnlock(statistic));
    player->Statistics[0]->level = 9;
    EXPECT_TRUE(UnlockingManager::CheckIfUnlock(statistic));

    mission.wayToUnlock = UnlockingTypeSO::SOpsLevel;
    mission.specialOpsMap = FindAsset<InteractiveMapSO>("IM1");
    mission.specialOpsZone = FindAsset<InteractiveZoneSO>("Z1");
    mission.specialOpsLevel = FindAsset<InteractiveLevelSO>("L2");
    EXPECT_FALSE(UnlockingManager::CheckIfUnlock(mission));
    player->specialOpsMapsInstancesList[0]->MapZonesInstances[0]->ZoneLevelsInstances[1]->isCompleted = true;
    EXPECT_TRUE(UnlockingManager::CheckIfUnlock(mission));

    // Without a position in the campaign, everything is locked.
    player->maxGlobalLevelProgression.currentLevelDifficulty = nullptr;
    EXPECT_FALSE(UnlockingManager::CheckIfUnlock(quest));
}

TEST_F(UnlockingTest, SaysWhatOpensALock) {
    UnlockingSpecification condition;
    EXPECT_EQ(UnlockingManager::UnlockingSpecificationToString(condition), "");
    condition.wayToUnlock = UnlockingTypeSO::Quest;
    condition.Quest = 5;
    EXPECT_EQ(UnlockingManager::UnlockingSpecificationToString(condition),
              "Unlock at <color=#BF9D27>Quest 5</color>");
    condition.wayToUnlock = UnlockingTypeSO::Level;
    condition.Level = At(hard, 2, 7);
    EXPECT_EQ(UnlockingManager::UnlockingSpecificationToString(condition),
              "Unlock at <color=#BF9D27> Hard 2 - 7</color>");
}

}  // namespace
