#pragma once

#include "framework/idle_number.h"
#include "framework/serializable_data_asset.h"

// Counters that leaderboards compare.
class RankableVariablesSO : public SerializableDataAsset {
public:
    std::string id;
    int weeklyMinedTiles = 0;
    int weeklyPopsObtained = 0;
    IdleNumber worldBossRecordDmg;
    int worldBossScore = 0;

    void ResetWeeklyVariables() { weeklyMinedTiles = weeklyPopsObtained = 0; }
    void ResetWorldBossVariables() {
        worldBossRecordDmg = {};
        worldBossScore = 0;
    }
    void Fields(FieldList& fields) override;
};
