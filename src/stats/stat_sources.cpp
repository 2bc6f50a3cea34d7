#include "stats/stat_sources.h"

#include "records/characters/gear.h"
#include "records/specialops/population.h"
#include "records/stats/statistics.h"
#include "records/upgrades/blessings.h"

const AssetClasses<StatSourcesSO> statSourcesClasses;

template <class Self, class Visit>
void StatSourcesSO::VisitStatistics(Self& self, Visit visit) {
    visit("attackStatistic", self.attackStatistic);
    visit("advancedAttackStatistic", self.advancedAttackStatistic);
    visit("lifeStatistic", self.lifeStatistic);
    visit("lifeRecoveryStatistic", self.lifeRecoveryStatistic);
    visit("criticalDamageStatistic", self.criticalDamageStatistic);
    visit("ASPDStatistic", self.ASPDStatistic);
    visit("critChanceStatistic", self.critChanceStatistic);
    visit("doubleShotStatistic", self.doubleShotStatistic);
    visit("tripleShotStatistic", self.tripleShotStatistic);
    visit("enemyNormalDamageStatistic", self.enemyNormalDamageStatistic);
    visit("enemyBossDamageStatistic", self.enemyBossDamageStatistic);
    visit("skillDamageStatistic", self.skillDamageStatistic);
    visit("companionAttackStatistic", self.companionAttackStatistic);
    visit("companionASPDStatistic", self.companionASPDStatistic);
    visit("goldEarningStatistic", self.goldEarningStatistic);
    visit("evasionStatistic", self.evasionStatistic);
    visit("expStatistic", self.expStatistic);
    visit("oreObtainAmountStatistic", self.oreObtainAmountStatistic);
    visit("pickaxeLimitStatistic", self.pickaxeLimitStatistic);
    visit("pickaxeChargeSpeedStatistic", self.pickaxeChargeSpeedStatistic);
    visit("researchSpeedStatistic", self.researchSpeedStatistic);
}

void StatSourcesSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    VisitStatistics(*this, [&](const char* name, StatisticSO*& statistic) { fields(name, statistic); });
    fields("gearWeapon", gearWeapon);
    fields("gearArmor", gearArmor);
    fields("gearTags", gearTags);
    fields("atkBlessing", atkBlessing);
    fields("vipAtkBlessing", vipAtkBlessing);
    fields("vipHpBlessing", vipHpBlessing);
    fields("goldBlessing", goldBlessing);
    fields("popDataSO", popDataSO);
}

void StatSourcesSO::Check(const ContentComplaint& complain) const {
    VisitStatistics(*this, [&](const char* name, const StatisticSO* statistic) {
        if (!statistic) complain(std::string(name) + " is missing");
    });
    if (!gearWeapon || !gearArmor || !gearTags) complain("gearWeapon, gearArmor or gearTags is missing");
}
