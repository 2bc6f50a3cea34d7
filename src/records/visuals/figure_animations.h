#pragma once

#include <string>
#include <vector>

#include "engine/content/asset.h"

// Which animations a figure plays, and how far it bends to aim.

// How a weapon is held. Weapons of one class share the asset.
class WeaponAnimationSO : public Asset {
public:
    std::string animationType = "Medium";  // "Light", "Medium", "Heavy", "Shoulder", "Dual", "Unarmed"
    void Fields(FieldList& fields) override;
};

// Lists with four entries are in the order of the classes: Light, Medium, Heavy, Shoulder.
class ModularCharacterAnimationSO : public Asset {
public:
    using Names = std::vector<std::string>;
    Names weaponIdle = {"ANIM_Light_Idle", "ANIM_Medium_Idle", "ANIM_Heavy_Idle", "ANIM_Shoulder_Idle"};
    Names weaponRun = {"ANIM_Light_Run", "ANIM_Medium_Run", "ANIM_Heavy_Run", "ANIM_Shoulder_Run"};
    Names weaponShoot = {"ANIM_Light_Shoot", "ANIM_Medium_Shoot", "ANIM_Heavy_Shoot", "ANIM_Shoulder_Shoot"};
    Names weaponRunAiming = {"ANIM_Light_Run_Aiming", "ANIM_Medium_Run_Aiming", "ANIM_Heavy_Run_Aiming",
                             "ANIM_Shoulder_Run_Aiming"};
    Names weaponRunBackwardsAiming = {"ANIM_Light_RunBackwards_Aiming", "ANIM_Medium_RunBackwards_Aiming",
                                      "ANIM_Heavy_RunBackwards_Aiming", "ANIM_Shoulder_RunBackwards_Aiming"};
    std::string death = "ANIM_Death";
    std::string showOffEntry, showOffIdle;
    std::string unarmedIdle = "ANIM_Unarmed_Idle";
    std::string unarmedRun = "ANIM_Unarmed_Run";
    std::string unarmedAttack = "ANIM_Light_Shoot";

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class ModularZombieAnimationSO : public Asset {
public:
    std::vector<std::string> attackAnimationList, deathAnimationList, idleAnimationList, walkAnimationList;
    std::string showOffAnimation;
    bool HasShowOff = false;
    bool HasStumblingEvent = false;
    float RangedAttackAnimDelay = 0;  // seconds from the start of an attack until the zombie bites or spits

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// How a character bends to aim at a target far above or below. `RightUp` to `LeftDown` are directions in
// degrees from straight up, counter-clockwise; all other limits are shares in percent.
class AnimationConstraintSO : public Asset {
public:
    struct Limits {
        float DownX = 0, DownY = 0, DownWeaponRotation = 0, DownTorsoRotation = 0;
        float UpX = 0, UpY = 0, UpWeaponRotation = 0, UpTorsoRotation = 0;
        float RightUp = 0, RightDown = 0, LeftUp = 0, LeftDown = 0;
        void Fields(FieldList& fields);
    };
    WeaponAnimationSO* mediumWeaponAnimationSO = nullptr;
    WeaponAnimationSO* lightWeaponAnimationSO = nullptr;
    WeaponAnimationSO* heavyWeaponAnimationSO = nullptr;
    WeaponAnimationSO* shoulderWeaponAnimationSO = nullptr;
    float WeaponRotation = 0, TorsoRotation = 0;  // when aiming straight ahead
    Limits Medium, Light, Heavy, Shoulder;
    float healthOffsetX = 0, healthOffsetY = 0;  // position of the health bar, relative to the soldier's feet

    // Returns limits of 0 for a weapon of any other class.
    const Limits& GetLimits(const WeaponAnimationSO* weapon) const;

    void Fields(FieldList& fields) override;
};
