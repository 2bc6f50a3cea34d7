#include "records/upgrades/perks.h"

#include "records/stats/statistics.h"

const AssetClasses<PerkSO> perkClasses;

void PerkStatistic::Fields(FieldList& fields) {
    fields("statisticModel", statisticModel);
    fields("percentageToMultiplierPerLevel", percentageToMultiplierPerLevel);
    fields("percentageToMultiplierPerLevelInfinite", percentageToMultiplierPerLevelInfinite);
}

void PerkSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("perkStatistic", perkStatistic);
    fields("maxPerkLevel", maxPerkLevel);
    fields("isinfinite", isinfinite);
}
