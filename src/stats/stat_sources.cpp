#include "stats/stat_sources.h"

#include <fmt/format.h>

#include <algorithm>

#include "records/characters/characters.h"
#include "records/characters/gear.h"
#include "records/specialops/population.h"
#include "records/stats/statistics.h"
#include "records/upgrades/blessings.h"
#include "records/upgrades/perks.h"
#include "records/upgrades/research.h"
#include "records/visuals/skins.h"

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

void StatSourcesSO::Check(const ContentComplaint& complain) const { CheckBonuses(complain); }

// Complains of bonuses that would be shown and paid for, but do nothing: each kind of source counts only for
// some statistics.
void StatSourcesSO::CheckBonuses(const ContentComplaint& complain) const {
    using Statistics = std::vector<const StatisticSO*>;
    const Statistics ofCharactersAndZombies = {attackStatistic,         lifeStatistic,
                                               criticalDamageStatistic, goldEarningStatistic,
                                               skillDamageStatistic,    companionAttackStatistic,
                                               enemyBossDamageStatistic};
    Statistics ofVeterans = ofCharactersAndZombies;
    ofVeterans.push_back(enemyNormalDamageStatistic);
    const Statistics ofPerks = {attackStatistic,      lifeStatistic,        criticalDamageStatistic,
                                goldEarningStatistic, skillDamageStatistic, evasionStatistic,
                                expStatistic,         ASPDStatistic,        companionASPDStatistic};
    const Statistics ofResearch = {attackStatistic,
                                   lifeStatistic,
                                   oreObtainAmountStatistic,
                                   pickaxeLimitStatistic,
                                   pickaxeChargeSpeedStatistic,
                                   researchSpeedStatistic};

    const auto check = [&](const Asset& source, const StatisticSO* raised, const Statistics& counted) {
        if (!raised || std::ranges::count(counted, raised) > 0) return;
        complain(fmt::format("the bonus of {} \"{}\" on \"{}\" counts nowhere", GetClassName(typeid(source)),
                             source.ID, raised->ID));
    };
    for (const PerkSO* perk : AllAssets<PerkSO>()) check(*perk, perk->perkStatistic.statisticModel, ofPerks);
    for (const auto* skin : AllAssets<ModularZombieSkinSO>())
        check(*skin, skin->StatisticToRise, ofCharactersAndZombies);
    for (const CharacterUnitSO* hero : AllAssets<CharacterUnitSO>()) {
        for (const auto& effect : hero->ownedCharacterEffects)
            check(*hero, effect.statisticModel, ofCharactersAndZombies);
        for (const auto& effect : hero->ownedCharacterEffectsPromotions)
            check(*hero, effect.statisticModel, ofCharactersAndZombies);
        for (const auto& effect : hero->veteranOwnedCharacterEffects)
            check(*hero, effect.statisticModel, ofVeterans);
    }

    double fasterPickaxes = 0;
    for (const ResearchSO* research : AllAssets<ResearchSO>()) {
        check(*research, research->statisticModel, ofResearch);
        if (research->statisticModel != pickaxeChargeSpeedStatistic || research->researchStructInfo.empty())
            continue;
        fasterPickaxes += research->researchStructInfo.back().multiplierBonus.ToDouble();
    }
    if (fasterPickaxes >= 100) complain("all research on pickaxe speed together must stay below 100 %");
}
