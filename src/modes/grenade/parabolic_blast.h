#pragma once

#include "engine/content/prefab.h"
#include "framework/idle_number.h"

// Damage that is greatest in the middle and falls to 0 at the radius, `AOE`.
struct ParabolicBlast {
    Vec2 center;
    float AOE;
    IdleNumber damage;

    bool Reaches(const Component& thing) const { return MeasureDistance(thing) < AOE; }
    IdleNumber GetDamageTo(const Component& thing) const {
        return damage * Big(1 - MeasureDistance(thing) / AOE);
    }

private:
    float MeasureDistance(const Component& thing) const {
        return (thing.GetObject().GetWorldPosition().Flat() - center).Length();
    }
};

// Shows an effect of the normal fights, enlarged to fit this mode.
void ShowParabolicEffect(const Prefab& effect, Vec2 place, float scale);
// Shows the effect at the size of the blast, with a ring that grows to its radius, and shakes the camera.
void ShowParabolicBlast(const Prefab& effect, const ParabolicBlast& blast);
