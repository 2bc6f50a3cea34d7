#include "records/liveops/quest_types.h"

#include <fmt/format.h>

#include "records/cards/summons.h"
#include "records/specialops/special_ops.h"
#include "records/stats/statistics.h"

const AssetClasses<GameplayQuestUpgradeDefeatEnemies, GameplayQuestSummonSO, GameplayQuestUpgradeStatisticSO,
                   GameplayQuestUpgradeMineTile, GameplayQuestResearchSO, GameplayQuestClearLevelSO,
                   GameplayQuestTryLevelSO, GameplayQuestClearSOPSLevelSO,
                   GameplayQuestClearDungeonBossRushSO, GameplayQuestClearDungeonGoldRushSO,
                   GameplayQuestTryDungeonZombieKingSO>
    questTypeClasses;

std::string GameplayQuestTypeSO::DescribeProgress(const GameplayQuestInstance& quest) const {
    return fmt::format("({} / {})", quest.currentAmount, quest.GetModel()->targetAmount);
}

void GameplayQuestTypeSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("questDescription", questDescription);
}

void GameplayQuestSummonSO::Fields(FieldList& fields) {
    GameplayQuestTypeSO::Fields(fields);
    fields("targetShopSection", targetShopSection);
}

void GameplayQuestUpgradeStatisticSO::Fields(FieldList& fields) {
    GameplayQuestTypeSO::Fields(fields);
    fields("statisticRelatedModel", statisticRelatedModel);
}

std::string GameplayQuestLevelSO::DescribeProgress(const GameplayQuestInstance&) const {
    const GlobalLevelDifficultySO* difficulty = globalLevelContext.targetDifficulty;
    return difficulty ? difficulty->difficultyName + " " + globalLevelContext.GetTargetStageRoundString()
                      : "";
}

void GameplayQuestLevelSO::Fields(FieldList& fields) {
    GameplayQuestTypeSO::Fields(fields);
    fields("globalLevelContext", globalLevelContext);
}

void GameplayQuestLevelSO::Check(const ContentComplaint& complain) const {
    if (!globalLevelContext.targetDifficulty) complain("globalLevelContext names no targetDifficulty");
}

std::string GameplayQuestClearSOPSLevelSO::DescribeProgress(const GameplayQuestInstance&) const {
    for (const InteractiveZoneSO* zone : AllAssets<InteractiveZoneSO>()) {
        if (std::ranges::find(zone->zoneLevels, sopsLevel) == zone->zoneLevels.end()) continue;
        return fmt::format("{} {}-{}", zone->zoneName, zone->zoneIndex, sopsLevel->levelIndex);
    }
    return "";
}

void GameplayQuestClearSOPSLevelSO::Fields(FieldList& fields) {
    GameplayQuestTypeSO::Fields(fields);
    fields("sopsLevel", sopsLevel);
}

void GameplayQuestDungeonSO::Fields(FieldList& fields) {
    GameplayQuestTypeSO::Fields(fields);
    fields("levelDungeon", levelDungeon);
}
