#pragma once

#include "engine/objects/object.h"
#include "framework/idle_number.h"
#include "records/stats/statistics.h"

// Adds up everything that makes the soldier stronger: levels bought with gold, cards, characters, perks,
// research, blessings, rescued people and the zombie collection. Bonuses from one source are added; in the
// main totals, the sources multiply each other.
//
// Every call calculates its total again from the player's records, as some of them change without an event.
// Fights call this for every hit, so nothing here allocates memory. A bonus of 10 means +10 %.
class OwnedEffectsManager : public Component {
public:
    bool collectionCounts = true;  // a developer page can switch off the zombie collection

    // The soldier, the power display and the list of statistics listen to this.
    Event<>& OnRecalculateTotalPower = ::OnRecalculateTotalPower();
    // Call this after changing a source.
    void TotalPowerModified() { OnRecalculateTotalPower.Raise(); }

    // If `getBlessing` is false, leaves out the attack blessing, which only lasts for a while. Leaderboards
    // use this.
    IdleNumber CalculateTotalAttackOwnedAndEquippedEffect(bool getBlessing) const;
    IdleNumber CalculateTotalLifeOwnedAndEquippedEffect() const;
    IdleNumber CalculateTotalLifeRecoveryOwnedAndEquippedEffect() const;
    IdleNumber CalculateTotalCriticalDamageOwnedAndEquippedEffect() const;  // percent; 100 changes nothing
    IdleNumber CalculateTotalGoldEarningOwnedAndEquippedEffect(IdleNumber baseGold) const;

    IdleNumber CalculateTotalSkillDamageOwnedAndEquippedEffect() const;  // a fraction: 0.25 is +25 %
    IdleNumber CalculateCompanionExtraDamageOwnedEffect() const;
    IdleNumber CalculateTotalEnemyNormalDamage() const;  // percent; 100 changes nothing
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

    // What owning cards adds, in percent.
    IdleNumber CalculateTotalAttackOwnedEffectWeaponGears() const;
    IdleNumber CalculateTotalAttackOwnedEffectTagsGears() const;
    IdleNumber CalculateTotalAttackOwnedEffectSkills() const;
    IdleNumber CalculateTotalAttackOwnedEffectCompanions() const;
    IdleNumber CalculateTotalLifeOwnedEffect() const;

    // The soldier's attack speed, with all bonuses.
    IdleNumber CalculateAttackSpeed() const;

private:
    IdleNumber SumCollection(const StatisticSO* statistic) const;
};
