#include "liveops/quests/quest_evaluators.h"

#include <algorithm>

#include "battle/campaign/global_level_manager.h"
#include "battle/spawn_manager.h"
#include "engine/content/named_asset.h"
#include "liveops/quests/gameplay_quests_manager.h"
#include "liveops/quests/research_counts.h"
#include "records/cards/summons.h"
#include "records/liveops/quest_types.h"
#include "records/modes/dungeons.h"
#include "records/modes/mine.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "records/specialops/special_ops.h"
#include "records/stats/statistics.h"
#include "records/upgrades/research.h"
#include "stats/player_statistics_upgrade_manager.h"

namespace {

using Quest = GameplayQuestInstance;

constexpr int framesForTheFight = 3;  // by then, the fight's managers exist
const NamedAsset<GameplayQuestUpgradeDefeatEnemies> defeatEnemies("defeat_enemies");
const NamedAsset<DungeonSO> bossRush("boss_rush"), goldRush("gold_rush"), zombieKing("zombie_king");

void QuestEvaluatorClearDungeonBossRush(Quest& quest, const GameplayQuestClearDungeonBossRushSO& type) {
    if (GetDungeonInstance(*bossRush).GetRecord() >= type.levelDungeon) quest.IsCompleted = true;
}

void QuestEvaluatorClearDungeonGoldRush(Quest& quest, const GameplayQuestClearDungeonGoldRushSO& type) {
    if (GetDungeonInstance(*goldRush).GetRecord() >= type.levelDungeon) quest.IsCompleted = true;
}

void QuestEvaluatorClearDungeonZombieKing(Quest& quest, const GameplayQuestTryDungeonZombieKingSO&) {
    if (GetDungeonInstance(*zombieKing).GetRecord() > 0) quest.IsCompleted = true;
}

// A player who has fallen back behind the stage has to clear it again. But once completed, the mission stays
// completed until he claims it.
void QuestEvaluatorClearLevel(Quest& quest, const GameplayQuestClearLevelSO& type) {
    if (type.globalLevelContext.IsPassed(GetPlayerData()->globalLevelProgression)) quest.IsCompleted = true;
}

void QuestEvaluatorClearSOPSLevel(Quest& quest, const GameplayQuestClearSOPSLevelSO& type) {
    const InteractiveMapInstance* map = GetSpecialOpsMap();
    const InteractiveLevelInstance* level = map ? map->FindLevel(type.sopsLevel) : nullptr;
    quest.IsCompleted = level && level->isCompleted;
}

// Summons are counted as they happen (see below), but a mission that is newer than the player's save has
// missed the earlier ones.
void CountEarlierSummons(Quest& quest, const GameplayQuestSummonSO& type) {
    const ShopSectionInstance* section = FindShopSection(type.targetShopSection->ID);
    if (section) quest.SetCurrentAmount(std::max(quest.currentAmount, section->CountSummonedCards()));
}

void QuestEvaluatorMineTile(Quest& quest, const GameplayQuestUpgradeMineTile&) {
    if (const auto mine = Shared<MineInstanceListSO>().GetUnique()) quest.SetCurrentAmount(mine->minedTiles);
}

void QuestEvaluatorResearch(Quest& quest, const GameplayQuestResearchSO&) {
    quest.SetCurrentAmount(SumResearchLevels());
}

void QuestEvaluatorUpgradeStatistic(Quest& quest, const GameplayQuestUpgradeStatisticSO& type) {
    const StatisticInstance* statistic = GetPlayerData()->GetStatistic(type.statisticRelatedModel);
    if (statistic) quest.SetCurrentAmount(statistic->level);
}

}  // namespace

void QuestEvaluators::Start() {
    Judge(QuestEvaluatorClearDungeonBossRush, OnUpDungeon());
    Judge(QuestEvaluatorClearDungeonGoldRush, OnUpDungeon());
    // Checked only here: the main screen restarts after each try at the dungeon.
    CheckQuest(QuestEvaluatorClearDungeonZombieKing);
    Judge(QuestEvaluatorClearSOPSLevel);
    Judge(CountEarlierSummons);
    Judge(QuestEvaluatorMineTile, OnMinedTile());
    Judge(QuestEvaluatorResearch, OnResearchCompleted());
    if (auto* statistics = Singleton<PlayerStatisticsUpgradeManager>::get()) {
        Judge(QuestEvaluatorUpgradeStatistic, statistics->OnUpgradedStatistic);
    }
    OnSummonLittle().Add(*this, [this](auto& section) {
        QuestEvaluatorSummon(section, section.GetModel()->littleSummonTarget);
    });
    OnSummonBig().Add(
        *this, [this](auto& section) { QuestEvaluatorSummon(section, section.GetModel()->bigSummonTarget); });
    // `adSummonTarget` has already grown by one card for the next video, unless it was at its maximum.
    OnSummonAd().Add(*this,
                     [this](auto& section) { QuestEvaluatorSummon(section, section.adSummonTarget - 1); });
    StartRoutine(ListenToTheFight());
}

Routine QuestEvaluators::ListenToTheFight() {
    co_await Frames(framesForTheFight);
    if (auto* spawner = Singleton<SpawnManager>::get()) {
        spawner->OnDefeatedEnemy.Add(*this, [this](bool) { QuestEvaluatorDefeatEnemies(); });
    }
    auto* campaign = Singleton<GlobalLevelManager>::get();
    if (!campaign) co_return;
    Judge(QuestEvaluatorClearLevel, campaign->OnBossClearedAndStageStarted);
    for (Event<>* trigger : {&campaign->OnStageCleared, &campaign->OnBossClearedAndStageStarted,
                             &campaign->OnPlayerDeadOnBoss, &campaign->OnStageFailed, &OnNewQuestSetted()}) {
        trigger->Add(*this, &QuestEvaluators::QuestEvaluatorTryLevel);
    }
    QuestEvaluatorTryLevel();
}

// --- Judged ---

template <class Kind, class... Events>
void QuestEvaluators::Judge(Evaluator<Kind> evaluator, Events&... triggers) {
    const auto check = [this, evaluator](auto...) { CheckQuest(evaluator); };
    OnNewQuestSetted().Add(*this, check);
    (triggers.Add(*this, check), ...);
    check();
}

template <class Kind>
void QuestEvaluators::CheckQuest(Evaluator<Kind> evaluator) {
    const auto quest = manager.currentGameplayQuestInstance;
    const auto* type = quest ? dynamic_cast<const Kind*>(quest->GameplayQuestType()) : nullptr;
    if (!type) return;
    evaluator(*quest, *type);
    manager.Refresh();
}

// --- Counted ---

void QuestEvaluators::QuestEvaluatorDefeatEnemies() { manager.CountQuests(defeatEnemies, 1); }

void QuestEvaluators::QuestEvaluatorSummon(const ShopSectionInstance& section, int cards) {
    for (const GameplayQuestSummonSO* type : AllAssets<GameplayQuestSummonSO>()) {
        if (type->targetShopSection == section.GetModel()) manager.CountQuests(type, cards);
    }
}

void QuestEvaluators::QuestEvaluatorTryLevel() {
    const auto* type = GetCurrentQuestType<GameplayQuestTryLevelSO>();
    if (type && type->globalLevelContext.IsLevelTriedOrPassed(GetPlayerData()->globalLevelProgression)) {
        manager.CountQuests(type, 1);
    }
}
