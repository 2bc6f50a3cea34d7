#include "specialops/decisions/decision.h"

#include <fmt/format.h>

#include "records/characters/gear.h"
#include "specialops/special_ops_settings.h"

const AssetClasses<DecisionTypeSO> decisionClasses;

void DecisionTypeSO::Fields(FieldList& fields) {
    fields("iconSprite", iconSprite);
    fields("title", title);
    fields("color", color);
    fields("baseCost", baseCost);
}

const DecisionTypeSO& Decision::GetType() const {
    return *GetSpecialOps().decisionTypes[static_cast<int>(kind)];
}

Decision::Description Decision::Describe(std::string_view recoveryPeriod) const {
    const std::string points = fmt::format("+{}", value), percent = points + "%";
    switch (kind) {
        case DecisionKind::Attack:
            return {"ATK", percent};
        case DecisionKind::CritRate:
            return {"Crit Rate", percent};
        case DecisionKind::CritDamage:
            return {"Crit Damage", percent};
        case DecisionKind::AttackSpeed:
            return {"Attack Speed", percent};
        case DecisionKind::Heal:
            return {"Instant HP", points};
        case DecisionKind::MaxLife:
            return {"Max HP", points};
        case DecisionKind::AutoRecover:
            return {"HP", fmt::format("{} per {}", points, recoveryPeriod)};
        case DecisionKind::MovementSpeed:
            return {"Movement Speed", percent};
        case DecisionKind::LevelUp:
            return {"Level", points};
        case DecisionKind::NewCharacter:
            return {fmt::format("LV {}", recruit.level), ""};
        case DecisionKind::NewWeapon:
            return {recruit.weapon->nameGear, ""};
    }
    return {};
}

void Decision::ReduceDecisionFinalCost(int gems) {
    while (finalCost > 0 && gems < finalCost) {
        value /= 2;
        finalCost /= 2;
        if (value > 0) continue;
        value = 2;
        finalCost = 0;
    }
}

void DecisionOwnedEffects::Fields(FieldList& fields) {
    fields("decisionsOwnedATK", decisionsOwnedATK);
    fields("decisionsOwnedCritRate", decisionsOwnedCritRate);
    fields("decisionsOwnedCritDmg", decisionsOwnedCritDmg);
    fields("decisionsOwnedASPD", decisionsOwnedASPD);
    fields("decisionsOwnedMovSpeed", decisionsOwnedMovSpeed);
    fields("decisionsOwnedRecoverHealth", decisionsOwnedRecoverHealth);
    fields("decisionsOwnedMaxHealth", decisionsOwnedMaxHealth);
}
