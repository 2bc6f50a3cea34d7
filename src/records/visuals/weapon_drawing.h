#pragma once

#include <string>

#include "engine/content/asset.h"
#include "engine/geometry.h"

// What a weapon looks like in a soldier's hands. All points are in the coordinates of the soldier's drawing,
// in which he holds the weapon at rest.
class WeaponDrawingSO : public Asset {
public:
    std::string picture;  // "soldier_weapons/gun_pistol"
    Vec2 supportHand, triggerHand;
    Vec2 muzzle;

    void Fields(FieldList& fields) override;
};
