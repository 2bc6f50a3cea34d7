/*
 * Works out a companion's damage as a share of the player's total attack, active attack blessing
 * included; without an OwnedEffectsManager it is zero.
 */
#include "stats/companion_damage.h"

#include "records/characters/companions.h"
#include "stats/owned_effects_manager.h"

IdleNumber GetTotalAttackAmount(const CompanionInstance& companion) {
    const auto* totals = Singleton<OwnedEffectsManager>::get();
    if (!totals) return {};
    const CompanionSO& model = *companion.GetModel();
    IdleNumber share = model.GrowWithLevel(Percent(model.attackBase), *companion.Level);
    // Extra damage raises the share itself: 50% with 20 extra becomes 60%, not 70%.
    share = share + share * Percent(totals->CalculateCompanionExtraDamageOwnedEffect());
    return share * totals->CalculateTotalAttackOwnedAndEquippedEffect(true);
}

IdleNumber CalculateDPS(const CompanionInstance& companion) {
    return GetTotalAttackAmount(companion) / Big(companion.GetModel()->attackSpeed);
}
