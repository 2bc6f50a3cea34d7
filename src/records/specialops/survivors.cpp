#include "records/specialops/survivors.h"

#include "records/battle/enemies.h"
#include "records/visuals/skins.h"

const AssetClasses<HumanAnimationSO, HumanUnitSO> survivorClasses;

void HumanAnimationSO::Fields(FieldList& fields) {
    fields("runAnimationList", runAnimationList);
    fields("idleAnimationList", idleAnimationList);
    fields("RunAnimationSpeed", RunAnimationSpeed);
}

void HumanAnimationSO::Check(const ContentComplaint& complain) const {
    if (runAnimationList.empty() || idleAnimationList.empty())
        complain("runAnimationList or idleAnimationList is empty");
}

void HumanUnitSO::Fields(FieldList& fields) {
    fields("ModularSkinSO", ModularSkinSO);
    fields("AnimationConstraintSO", AnimationConstraintSO);
    fields("Speed", Speed);
    fields("EnemyModelToTransform", EnemyModelToTransform);
}
