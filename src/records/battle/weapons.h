#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/content/field_list.h"
#include "engine/content/prefab.h"

class AudioClip;
class WeaponAnimationSO;
class WeaponDrawingSO;

// How far the soldier can shoot, in world units. An enemy that stopped further away would hold up the fight
// for ever.
constexpr float longestShot = 7.9f;

// How a weapon fires: linear, burst or continuous.
class WeaponBehaviourTypeSO : public Asset {};

// A weapon's type, as gear screens show it: "Rifle".
class WeaponTypeSO : public Asset {
public:
    std::string weaponTypeName, weaponTypeIcon;
    void Fields(FieldList& fields) override;
};
// How a weapon fires, as gear screens show it: "Bursts".
class WeaponGroupSO : public Asset {
public:
    std::string weaponGroupName, weaponGroupIcon;
    void Fields(FieldList& fields) override;
};

// The settings of a weapon, as designers enter them.
class WeaponSettings {
public:
    WeaponBehaviourTypeSO* behaviourTypeSO = nullptr;
    WeaponTypeSO* weaponTypeSO = nullptr;
    WeaponGroupSO* groupSO = nullptr;
    class WeaponAnimationSO* weaponAnimationSO = nullptr;

    Prefab muzzleVFXPrefab, muzzleBackVFXPrefab;
    AudioClip* muzzleAudioClip = nullptr;
    std::array<Prefab, 3> bulletAttackPrefab;  // for a single, a double and a triple shot
    Prefab bulletShellPrefab;

    bool isShellWeaponPart = false;                     // looks different until it is reloaded
    std::string weaponWithShell;                        // its picture while it is loaded
    std::vector<std::string> weaponWithoutShellSprite;  // its pictures after a shot, one for each muzzle

    // Shots a second at attack speed 1. They share the soldier's attack, so more shots do not do more damage.
    // For a continuous weapon, this is only shown on gear screens.
    float fireRate = 1;
    float burstHoldingTime = 0;   // the share of each second in which a burst weapon pauses
    int continousImpactsMax = 2;  // hits in each step of a continuous weapon
    int stepAmount = 5;           // steps of a continuous weapon; in the last one, it cools down

    void Fields(FieldList& fields);
};

// The kinds of continuous weapons.
enum class ContinuousKind { None, Beam, FlameThrower, Gatling, Railgun };
EnumNames NamesOf(ContinuousKind);

// A weapon that the soldier holds when its gear is equipped. Its ID is also the name of the template that
// builds it.
class WeaponSO : public Asset, public WeaponSettings {
public:
    WeaponDrawingSO* drawing = nullptr;
    ContinuousKind continuousKind = ContinuousKind::None;
    AudioClip *startAudioClip = nullptr, *loopAudioClip = nullptr, *endAudioClip = nullptr;

    void Fields(FieldList& fields) override;
    void Complete() override;
    void Check(const ContentComplaint& complain) const override;
};

// Builds the weapon on an empty object. Set by the room `battle`, which has the parts.
extern void (*furnishWeapon)(Object& object, const WeaponSO& weapon);
