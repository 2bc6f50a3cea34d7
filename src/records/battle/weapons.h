#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/content/field_list.h"
#include "engine/content/prefab.h"

class AudioClip;
class WeaponAnimationSO;
class WeaponDrawingSO;

// How the shots of a weapon follow each other: linear, burst or continuous.
class WeaponBehaviourTypeSO : public Asset {};

// What gear screens say of a weapon: its type ("Rifle") ...
class WeaponTypeSO : public Asset {
public:
    std::string weaponTypeName, weaponTypeIcon;
    void Fields(FieldList& fields) override;
};
// ... and how fast it is.
class WeaponGroupSO : public Asset {
public:
    std::string weaponGroupName, weaponGroupIcon;
    void Fields(FieldList& fields) override;
};

// What designers set on a weapon.
class WeaponSettings {
public:
    WeaponBehaviourTypeSO* behaviourTypeSO = nullptr;
    WeaponTypeSO* weaponTypeSO = nullptr;
    WeaponGroupSO* groupSO = nullptr;
    class WeaponAnimationSO* weaponAnimationSO = nullptr;

    Prefab muzzleVFXPrefab, muzzleBackVFXPrefab;
    AudioClip* muzzleAudioClip = nullptr;
    std::array<Prefab, 3> bulletAttackPrefab;  // of a single, a double and a triple shot
    Prefab bulletShellPrefab;

    bool isShellWeaponPart = false;                     // looks different until it is loaded again
    std::string weaponWithShell;                        // pictures
    std::vector<std::string> weaponWithoutShellSprite;  // by muzzle

    // Shots a second at attack speed 1. They share the soldier's attack, so more shots do not hurt more. Of a
    // continuous weapon it only tells what its steps are worth.
    float fireRate = 1;
    float burstHoldingTime = 0;   // the part of each second in which a burst weapon rests
    int continousImpactsMax = 2;  // of each step of a continuous weapon
    int stepAmount = 5;           // steps until it has cooled down; the last one is the pause

    void Fields(FieldList& fields);
};

// What a continuous weapon lets loose.
enum class ContinuousKind { None, Beam, FlameThrower, Gatling, Railgun };
EnumNames NamesOf(ContinuousKind);

// A weapon that gear puts into the soldier's hands. Its ID is the name of the template that builds it.
class WeaponSO : public Asset, public WeaponSettings {
public:
    WeaponDrawingSO* drawing = nullptr;
    ContinuousKind continuousKind = ContinuousKind::None;
    AudioClip *startAudioClip = nullptr, *loopAudioClip = nullptr, *endAudioClip = nullptr;

    void Fields(FieldList& fields) override;
    void Complete() override;
    void Check(const ContentComplaint& complain) const override;
};

// Builds the weapon on an empty object. Set by the battle, which has the parts.
extern void (*furnishWeapon)(Object& object, const WeaponSO& weapon);
