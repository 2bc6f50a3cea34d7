#include "stats/skill_damage.h"

#include "records/skills/skills.h"
#include "stats/owned_effects_manager.h"

IdleNumber GetTotalDamageAmount(const SkillInstance& skill) {
    const auto* totals = Singleton<OwnedEffectsManager>::get();
    if (!totals) return {};
    const IdleNumber share = Percent(skill.GetPercentage());
    const IdleNumber bonus =
        totals->CalculateTotalSkillDamageOwnedAndEquippedEffect() * Big(skill.GetModel()->MultiplierDPSFixer);
    return (share + share * bonus) * totals->CalculateTotalAttackOwnedAndEquippedEffect(true);
}

IdleNumber CalculateDPS(const SkillInstance& skill) {
    const SkillSO& model = *skill.GetModel();
    return GetTotalDamageAmount(skill) *
           Big(model.skillRepsFactor * model.extraMultiplierFactor / model.skillDuration);
}
