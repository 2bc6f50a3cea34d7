#include "records/visuals/figure_animations.h"

#include "engine/content/content.h"

const AssetClasses<WeaponAnimationSO, ModularCharacterAnimationSO, ModularZombieAnimationSO,
                   AnimationConstraintSO>
    figureAnimationClasses;

void WeaponAnimationSO::Fields(FieldList& fields) { fields("animationType", animationType); }

void ModularCharacterAnimationSO::Fields(FieldList& fields) {
    fields("weaponIdle", weaponIdle);
    fields("weaponRun", weaponRun);
    fields("weaponShoot", weaponShoot);
    fields("weaponRunAiming", weaponRunAiming);
    fields("weaponRunBackwardsAiming", weaponRunBackwardsAiming);
    fields("death", death);
    fields("showOffEntry", showOffEntry);
    fields("showOffIdle", showOffIdle);
    fields("unarmedIdle", unarmedIdle);
    fields("unarmedRun", unarmedRun);
    fields("unarmedAttack", unarmedAttack);
}

void ModularCharacterAnimationSO::Check(const ContentComplaint& complain) const {
    for (const Names* names :
         {&weaponIdle, &weaponRun, &weaponShoot, &weaponRunAiming, &weaponRunBackwardsAiming}) {
        if (names->size() != 4) complain("every list of a weapon needs four names, one for each class");
    }
}

void ModularZombieAnimationSO::Fields(FieldList& fields) {
    fields("attackAnimationList", attackAnimationList);
    fields("deathAnimationList", deathAnimationList);
    fields("idleAnimationList", idleAnimationList);
    fields("walkAnimationList", walkAnimationList);
    fields("showOffAnimation", showOffAnimation);
    fields("HasShowOff", HasShowOff);
    fields("HasStumblingEvent", HasStumblingEvent);
    fields("RangedAttackAnimDelay", RangedAttackAnimDelay);
}

void ModularZombieAnimationSO::Check(const ContentComplaint& complain) const {
    if (attackAnimationList.empty() || deathAnimationList.empty() || idleAnimationList.empty() ||
        walkAnimationList.empty()) {
        complain("attackAnimationList, deathAnimationList, idleAnimationList or walkAnimationList is empty");
    }
}

void AnimationConstraintSO::Limits::Fields(FieldList& fields) {
    fields("DownX", DownX);
    fields("DownY", DownY);
    fields("DownWeaponRotation", DownWeaponRotation);
    fields("DownTorsoRotation", DownTorsoRotation);
    fields("UpX", UpX);
    fields("UpY", UpY);
    fields("UpWeaponRotation", UpWeaponRotation);
    fields("UpTorsoRotation", UpTorsoRotation);
    fields("RightUp", RightUp);
    fields("RightDown", RightDown);
    fields("LeftUp", LeftUp);
    fields("LeftDown", LeftDown);
}

void AnimationConstraintSO::Fields(FieldList& fields) {
    fields("mediumWeaponAnimationSO", mediumWeaponAnimationSO);
    fields("lightWeaponAnimationSO", lightWeaponAnimationSO);
    fields("heavyWeaponAnimationSO", heavyWeaponAnimationSO);
    fields("shoulderWeaponAnimationSO", shoulderWeaponAnimationSO);
    fields("WeaponRotation", WeaponRotation);
    fields("TorsoRotation", TorsoRotation);
    fields("Medium", Medium);
    fields("Light", Light);
    fields("Heavy", Heavy);
    fields("Shoulder", Shoulder);
    fields("healthOffsetX", healthOffsetX);
    fields("healthOffsetY", healthOffsetY);
}

const AnimationConstraintSO::Limits& AnimationConstraintSO::GetLimits(const WeaponAnimationSO* weapon) const {
    static const Limits none;
    if (!weapon) return none;
    if (weapon == mediumWeaponAnimationSO) return Medium;
    if (weapon == lightWeaponAnimationSO) return Light;
    if (weapon == heavyWeaponAnimationSO) return Heavy;
    return weapon == shoulderWeaponAnimationSO ? Shoulder : none;
}
