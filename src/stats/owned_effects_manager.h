#pragma once

#include "engine/objects/object.h"
#include "framework/idle_number.h"
#include "records/stats/statistics.h"

// Adds up everything that makes the soldier stronger: what gold bought, cards, characters, perks, research,
// blessings, people and the zombie collection. Bonuses of one source add up; the sources multiply each other.
//
// Every call works its total out anew from the player's records: some of them change without anybody telling.
// Fights ask at every hit, so nothing here allocates. Percentages are whole points: 10 is +10 %.
class OwnedEffectsManager : public Component {
public:
    bool collectionCounts = true;  // a developer page switches the zombie collection off and on

    // The soldier, the power figure and all who show totals listen here.
    Event<>& OnRecalculateTotalPower = ::OnRecalculateTotalPower();
    // Whoever changed a source calls this.
    void TotalPowerModified() { OnRecalculateTotalPower.Raise(); }

    // `getBlessing` false leaves the attack blessing out, which runs only for a while: for leaderboards.
    IdleNumber CalculateTotalAttackOwnedAndEquippedEffect(bool getBlessing) const;
    IdleNumber CalculateTotalLifeOwnedAndEquippedEffect() const;
    IdleNumber CalculateTotalLifeRecoveryOwnedAndEquippedEffect() const;
    IdleNumber CalculateTotalCriticalDamageOwnedAndEquippedEffect() const;  // a percentage
    IdleNumber CalculateTotalGoldEarningOwnedAndEquippedEffect(IdleNumber baseGold) const;

    IdleNumber CalculateTotalSkillDamageOwnedAndEquippedEffect() const;  // a fraction: 0.25 is +25 %
    IdleNumber CalculateCompanionExtraDamageOwnedEffect() const;
    IdleNumber CalculateTotalEnemyNormalDamage() const;  // 100 leaves a hit as it is
    IdleNumber CalculateTotalEnemyBossDamage() const;
    IdleNumber CalculateEvasionOwnedEffect() const;
    IdleNumber CalculateExperienceOwnedEffect() const;
    IdleNumber CalculateASPDOwnedEffect() const;
    IdleNumber CalculateCompanionASPDOwnedEffect() const;
    IdleNumber CalculateAdditionalOreObtainOwnedEffect() const;
    IdleNumber CalculatePickaxeRechargeReductionOwnedEffect() const;
    IdleNumber CalculateResearchTimeReductionOwnedEffect() const;

    int CalculatePickaxeLimitOwnedEffect() const;
    int CalculateSpecialOpsEnergyLimitOwnedEffect() const;
    int CalculateDungeonAdsLimitOwnedEffect() const;

    // What owning cards adds, for the screens that list them.
    IdleNumber CalculateTotalAttackOwnedEffectWeaponGears() const;
    IdleNumber CalculateTotalAttackOwnedEffectTagsGears() const;
    IdleNumber CalculateTotalAttackOwnedEffectSkills() const;
    IdleNumber CalculateTotalAttackOwnedEffectCompanions() const;
    IdleNumber CalculateTotalLifeOwnedEffect() const;

    // The soldier's attacks a second, with all bonuses.
    IdleNumber CalculateAttackSpeed() const;

private:
    IdleNumber SumCollection(const StatisticSO* statistic) const;
};
