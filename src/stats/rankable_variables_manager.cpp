#include "stats/rankable_variables_manager.h"

#include "framework/saturating.h"
#include "records/shared.h"
#include "records/stats/rankings.h"

namespace {

void Add(int RankableVariablesSO::* counter, int value) {
    int& count = Shared<RankableVariablesSO>().*counter;
    count = AddSaturating(count, value);
}

}  // namespace

void RankableVariablesManager::AddMinedTile(int value) { Add(&RankableVariablesSO::weeklyMinedTiles, value); }
void RankableVariablesManager::AddPopulation(int value) {
    Add(&RankableVariablesSO::weeklyPopsObtained, value);
}
void RankableVariablesManager::AddWorldBossScore(int value) {
    Add(&RankableVariablesSO::worldBossScore, value);
}

void RankableVariablesManager::SetWorldBossRecordDmg(IdleNumber value) {
    IdleNumber& record = Shared<RankableVariablesSO>().worldBossRecordDmg;
    // A zero can have an exponent, and would then count as a large number.
    if (value.value > 0 && (record.value <= 0 || value > record)) record = value;
}
