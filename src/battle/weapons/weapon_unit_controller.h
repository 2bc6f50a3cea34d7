#pragma once

#include <vector>

#include "engine/objects/object.h"
#include "records/battle/weapons.h"

class GearPicture;

// A weapon in a soldier's hands: what designers set on it, and where its parts are.
class WeaponUnitController : public Component, public WeaponSettings {
public:
    std::vector<Ref<GearPicture>> weaponList;
    std::vector<Ref<Object>> muzzlePointList;  // bullets leave them in turn
    std::vector<Ref<Object>> muzzleVFXPointList, muzzleBackVFXPointList;
    Ref<Object> shellPoint;
    Ref<Object> supportHandTransform, triggerHandTransform;
};
