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
    fields("costPerUpgrade", costPerUpgrade);
    fields("isinfinite", isinfinite);
    fields("currencyToAfford", currencyToAfford);
    fields("levelInTree", levelInTree);
    fields("column", column);
    fields("dependentPerks", dependentPerks);
}

void PerkSO::Check(const ContentComplaint& complain) const {
    if (maxPerkLevel < 1 || costPerUpgrade < 1) complain("maxPerkLevel and costPerUpgrade must be above 0");
    for (const PerkSO* needed : dependentPerks) {
        if (needed && needed->levelInTree >= levelInTree) {
            complain("dependentPerks must stand in earlier rows");
        } else if (needed && needed->isinfinite) {
            complain("an endless perk among dependentPerks would close this one again");
        }
    }
}

IdleNumber PerkSO::GetBonus(int level) const {
    const IdleNumber first = perkStatistic.percentageToMultiplierPerLevel;
    if (!isinfinite || level < 2) return first * Big(level);
    return first + perkStatistic.percentageToMultiplierPerLevelInfinite * Big(level - 1);
}
