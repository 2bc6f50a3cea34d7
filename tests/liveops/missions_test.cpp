#include <algorithm>
#include <climits>
#include <set>

#include "battle/campaign/global_level_manager.h"
#include "battle/spawn_manager.h"
#include "device_in_memory.h"
#include "engine/interface/controls.h"
#include "liveops/quests/gameplay_quests_manager.h"
#include "main_mode.h"
#include "platform/files.h"
#include "player/resources_manager.h"
#include "player/unlocking_manager.h"
#include "records/cards/summons.h"
#include "records/liveops/quest_types.h"
#include "records/modes/dungeons.h"
#include "records/modes/mine.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "records/specialops/special_ops.h"
#include "records/stats/statistics.h"
#include "records/upgrades/research.h"
#include "stats/player_statistics_upgrade_manager.h"
#include "widgets/main_buttons.h"

namespace {

struct MissionsTest : MainModeTest {
    static GameplayQuestsManager& Manager() { return *Singleton<GameplayQuestsManager>::get(); }
    static GameplayQuestInstance& Quest(std::string_view id) {
        return *GetPlayerData()->questConfiguration.Find(id);
    }
    static GameplayQuestInstance& GoTo(std::string_view id) {
        while (GetCurrentQuest() != &Quest(id)) Manager().ClaimQuest(*GetCurrentQuest());
        return Quest(id);
    }
    static void Defeat(int enemies) {
        for (int i = 0; i < enemies; ++i) Singleton<SpawnManager>::get()->OnDefeatedEnemy.Raise(false);
    }
};

TEST_F(MissionsTest, AClaimPaysBeforeItsEventsAreRaisedAndOnlyWhenTheMissionIsDone) {
    Defeat(3);
    Manager().TryClaimCurrentQuest();
    EXPECT_EQ(GetCurrentQuest()->questIndex, 1);

    const std::string paid =
        GetCurrentQuest()->RewardSpecification().specificationNumberIdleNumber.ToWhole().ToString();
    std::string heard;
    const auto hear = [&](const char* what) {
        return [&heard, what] {
            heard += what + std::to_string(Manager().currentGameplayQuestInstance->questIndex) + ":" +
                     GetOwned(kinds::gold).ToString() + " ";
        };
    };
    OnQuestCompleted().Add(Manager(), hear("done"));
    OnQuestClaimed().Add(Manager(), hear("claimed"));
    OnNewQuestSetted().Add(Manager(), hear("new"));
    Defeat(1);
    Manager().TryClaimCurrentQuest();
    Manager().TryClaimCurrentQuest();
    EXPECT_EQ(heard, "done1:0 claimed1:" + paid + " new2:" + paid + " ");
}

// A player who returns to a longer chain may claim for a minute without a pause.
TEST_F(MissionsTest, ClaimsAreSavedWhileMoreFollow) {
    const DeviceInMemory device;
    for (int claims = 0; claims < 4; ++claims) {
        Manager().ClaimQuest(*GetCurrentQuest());
        EXPECT_FALSE(device.HoldsEverything());
        PlayOn(0.4);
    }
    EXPECT_TRUE(device.HoldsEverything());
}

TEST_F(MissionsTest, TheRemoteSwitchRefusesTheClaim) {
    SetRemoteValues(R"({"GameplayQuests": false})");
    Defeat(10);
    EXPECT_EQ(PressControl("Mission/Claim"), "");
    PlayOn(0.1);
    EXPECT_EQ(GetCurrentQuest()->questIndex, 1);
    EXPECT_TRUE(GetCurrentQuest()->IsCompleted);
}

TEST_F(MissionsTest, RewardsWithoutACounterFlyIntoTheBag) {
    const auto isCounted = [](const auto& quest) {
        const auto* kind = quest->RewardSpecification().specificationResource;
        return kind == kinds::gold || kind == kinds::gems;
    };
    const auto& chain = GetPlayerData()->questConfiguration.instances;
    GoTo((*std::ranges::find_if_not(chain, isCounted))->GetModel()->ID).IsCompleted = true;
    Manager().Refresh();
    EXPECT_EQ(PressControl("Mission/Claim"), "");
    PlayOn(0.1);
    EXPECT_NE(FindShown("Flying reward"), nullptr);
}

TEST_F(MissionsTest, AMissionForALockedStatisticLeadsToTheOneThatUnlocksIt) {
    GoTo("critical_chance_10");
    EXPECT_EQ(FindStatisticForMission()->ID, "attack");
    GetPlayerData()->GetStatistic(FindAsset<StatisticSO>("critical_chance"))->locked = false;
    EXPECT_EQ(FindStatisticForMission()->ID, "critical_chance");
}

TEST_F(MissionsTest, EnemiesCountAheadButFromTheLastClaimOfTheirKind) {
    Defeat(70);
    EXPECT_TRUE(Quest("zombies_2").IsCompleted);
    Manager().TryClaimCurrentQuest();
    EXPECT_FALSE(Quest("zombies_2").IsCompleted);
    Defeat(7);
    EXPECT_EQ(Quest("zombies_29").currentAmount, 7) << "also counts for later missions";
    EXPECT_EQ(GoTo("zombies_2").currentAmount, 7);

    Quest("zombies_2").currentAmount = INT_MAX;
    Defeat(1);
    EXPECT_EQ(Quest("zombies_2").currentAmount, INT_MAX);
}

TEST_F(MissionsTest, SummonsCountForTheirSectionAlone) {
    ShopSectionInstance& skills = *FindShopSection("skills");
    OnSummonLittle().Raise(skills);
    skills.Summon(SummonKind::Ad);
    OnSummonAd().Raise(skills);
    EXPECT_EQ(Quest("summon_35_skills").currentAmount, 22);
    OnSummonBig().Raise(skills);
    EXPECT_TRUE(Quest("summon_35_skills").IsCompleted);
    EXPECT_EQ(Quest("summon_35_gears").currentAmount, 0);
}

TEST_F(MissionsTest, AMissionThatIsNewerThanTheSaveCountsEarlierSummons) {
    ShopSectionInstance& skills = *FindShopSection("skills");
    for (int i = 0; i < 10; ++i) skills.Summon(SummonKind::Big);
    const GameplayQuestInstance& quest = GoTo("summon_35_skills");
    EXPECT_EQ(quest.currentAmount, 350);
    EXPECT_TRUE(quest.IsCompleted);
}

TEST_F(MissionsTest, AStageCountsOnceThePlayerIsPastIt) {
    const GameplayQuestInstance& quest = GoTo("normal_1_2");
    // Falling back does not take the reward away.
    for (const auto& [stage, isDone] : {std::pair{2, false}, {3, true}, {2, true}}) {
        GetPlayerData()->globalLevelProgression.currentStage = stage;
        Singleton<GlobalLevelManager>::get()->OnBossClearedAndStageStarted.Raise();
        EXPECT_EQ(quest.IsCompleted, isDone) << stage;
    }
}

TEST_F(MissionsTest, AStageIsTriedByLosingToItsBoss) {
    auto& type = static_cast<GameplayQuestTryLevelSO&>(AddAsset(std::make_unique<GameplayQuestTryLevelSO>()));
    GlobalLevelProgression& position = GetPlayerData()->globalLevelProgression;
    type.globalLevelContext = {position.currentLevelDifficulty, 1, 1};
    Quest("normal_1_1").GetModel()->gameplayQuestType = &type;
    EXPECT_FALSE(GoTo("normal_1_1").IsCompleted);
    position.canAdvanceWave = false;
    Singleton<GlobalLevelManager>::get()->OnPlayerDeadOnBoss.Raise();
    EXPECT_TRUE(Quest("normal_1_1").IsCompleted);
}

TEST_F(MissionsTest, TotalsOfOtherFeaturesAreReadWhenTheirEventsAreRaised) {
    struct Case {
        const char* mission;
        int target;
        std::function<void(int)> reach;
    };
    const auto dungeon = [](const char* id) {
        return [id](int level) {
            GetDungeonInstance(*FindAsset<DungeonSO>(id)).record = std::to_string(level);
            OnUpDungeon().Raise();
        };
    };
    const Case cases[] = {
        {"boss_rush_2", 2, dungeon("boss_rush")},
        {"tiles_20", 20,
         [](int tiles) {
             Shared<MineInstanceListSO>().GetUnique()->minedTiles = tiles;
             OnMinedTile().Raise();
         }},
        {"gold_rush_4", 4, dungeon("gold_rush")},
        {"researches_4", 4,
         [](int levels) {
             auto& researches = GetPlayerData()->researchInstances;
             researches[0]->levelResearch = 1;
             researches[1]->levelResearch = levels - 1;
             OnResearchCompleted().Raise();
         }},
    };
    for (const Case& next : cases) {
        const GameplayQuestInstance& quest = GoTo(next.mission);
        next.reach(next.target - 1);
        EXPECT_FALSE(quest.IsCompleted) << next.mission;
        next.reach(next.target);
        EXPECT_TRUE(quest.IsCompleted) << next.mission;
    }
}

TEST_F(MissionsTest, WhatWasWonBeforeItsMissionCountsAtOnce) {
    GetSpecialOpsMap()->FindLevel(FindAsset<InteractiveLevelSO>("IM1_Z1_L3"))->isCompleted = true;
    EXPECT_TRUE(GoTo("special_ops_1_3").IsCompleted);
    EXPECT_FALSE(GoTo("special_ops_1_5").IsCompleted);
}

TEST_F(MissionsTest, TheShopOpensWithTheMissionThatNeedsIt) {
    Forget("SummonGears");
    const auto& shop = *FindAsset<MainButtonSO>("Shop");
    EXPECT_FALSE(shop.IsOpen());
    GoTo("summon_35_gears");
    EXPECT_TRUE(shop.IsOpen());
    OnSummonBig().Raise(*FindShopSection("gear"));
    GoTo("attack_3");
    EXPECT_TRUE(shop.IsOpen());
    SetRemoteValues(R"({"ShopTab": false})");
    EXPECT_FALSE(shop.IsOpen());
    EXPECT_EQ(shop.Explain(), underMaintenance);
}

// --- The content of the chain ---

bool IsOpen(const UnlockeableSlotSO* lock) {
    return !lock || UnlockingManager::CheckIfUnlock(lock->UnlockingSpecification);
}

// Returns whether a statistic is unlocked, or will be if the player buys levels of others.
bool CanBeOpened(const StatisticSO& statistic, int depth = 0) {
    if (IsOpen(statistic.unlockeableSlotSO)) return true;
    const UnlockingSpecification& lock = statistic.unlockeableSlotSO->UnlockingSpecification;
    return lock.wayToUnlock == UnlockingTypeSO::Stat && depth < 10 &&
           lock.GetOpeningStatLevel() <= lock.StatRequired->maxLevel &&
           CanBeOpened(*lock.StatRequired, depth + 1);
}

const UnlockeableSlotSO* FindLockOfFeature(const GameplayQuestTypeSO* type) {
    if (auto* summon = dynamic_cast<const GameplayQuestSummonSO*>(type)) {
        // The mission for gear opens the shop by itself.
        return summon->ID == "summon_gear" ? nullptr : summon->targetShopSection->unlockeableSlot;
    }
    if (dynamic_cast<const GameplayQuestClearSOPSLevelSO*>(type))
        return FindAsset<MainButtonSO>("Ops")->lock.slot;
    const std::pair<const std::type_info&, const char*> locks[] = {
        {typeid(GameplayQuestClearDungeonBossRushSO), "boss_rush"},
        {typeid(GameplayQuestClearDungeonGoldRushSO), "gold_rush"},
        {typeid(GameplayQuestTryDungeonZombieKingSO), "zombie_king"},
        {typeid(GameplayQuestUpgradeMineTile), "mine"},
        {typeid(GameplayQuestResearchSO), "research"}};
    for (const auto& [kind, lock] : locks) {
        if (typeid(*type) == kind) return FindAsset<UnlockeableSlotSO>(lock);
    }
    return nullptr;
}

// Plays like somebody who does what the missions ask, and nothing else.
TEST_F(MissionsTest, EveryMissionCanBeDoneWithWhatIsOpenByThen) {
    constexpr int bigSummonGems = 1500;
    PlayerGameplayDataInstance& player = *GetPlayerData();
    std::set<const GameplayQuestTypeSO*> firstSummons;
    for (const auto& quest : player.questConfiguration.instances) {
        SCOPED_TRACE(quest->GetModel()->ID);
        const GameplayQuestTypeSO* type = quest->GameplayQuestType();
        EXPECT_TRUE(IsOpen(FindLockOfFeature(type)));
        if (auto* upgrade = dynamic_cast<const GameplayQuestUpgradeStatisticSO*>(type)) {
            EXPECT_TRUE(CanBeOpened(*upgrade->statisticRelatedModel));
            EXPECT_LE(quest->GetModel()->targetAmount, upgrade->statisticRelatedModel->maxLevel);
        } else if (auto* place = dynamic_cast<const GameplayQuestLevelSO*>(type)) {
            const GlobalLevelContext& target = place->globalLevelContext;
            EXPECT_LE(target.targetRound, roundsPerDifficulty);
            EXPECT_LE(target.targetStage, stagesPerRound);
            EXPECT_FALSE(target.IsPassed(player.maxGlobalLevelProgression));
            player.maxGlobalLevelProgression = {target.targetRound + target.targetStage / stagesPerRound,
                                                target.targetStage % stagesPerRound + 1, 1,
                                                target.targetDifficulty};
        } else if (type->ID == "summon_skills" || type->ID == "summon_companions") {
            // The first summon must not have to wait for other gems. The gear lesson brings its own.
            if (firstSummons.insert(type).second) EXPECT_TRUE(TryPay({kinds::gems, bigSummonGems}));
        }
        Manager().ClaimQuest(*quest);
    }
    // The last mission repeats for ever. If it were judged by a total, it would be completed again
    // immediately, and pay without end.
    EXPECT_NE(GetCurrentQuestType<GameplayQuestUpgradeDefeatEnemies>(), nullptr);
}

TEST_F(MissionsTest, EveryLockCanBeReached) {
    for (const UnlockeableSlotSO* slot : AllAssets<UnlockeableSlotSO>()) {
        SCOPED_TRACE(slot->ID);
        const UnlockingSpecification& lock = slot->UnlockingSpecification;
        if (lock.wayToUnlock == UnlockingTypeSO::Quest) {
            EXPECT_LE(lock.Quest, std::ssize(GetPlayerData()->questConfiguration.instances));
        } else if (lock.wayToUnlock == UnlockingTypeSO::Level) {
            EXPECT_LE(lock.Level.currentRound, roundsPerDifficulty);
            EXPECT_LE(lock.Level.currentStage, stagesPerRound);
        } else if (lock.wayToUnlock == UnlockingTypeSO::Stat) {
            EXPECT_LE(lock.GetOpeningStatLevel(), lock.StatRequired->maxLevel);
            EXPECT_TRUE(CanBeOpened(*lock.StatRequired));
        } else {
            EXPECT_NE(GetSpecialOpsMap()->FindLevel(lock.specialOpsLevel), nullptr);
        }
    }
}

}  // namespace
