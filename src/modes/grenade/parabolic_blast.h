#pragma once

#include "engine/content/prefab.h"
#include "framework/idle_number.h"

// Harm that is greatest in the middle and ends at its radius.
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

// One of the fight's effects, as large as things are here.
void ShowParabolicEffect(const Prefab& effect, Vec2 place, float scale);
// The effect at the size of the blast, with a ring that runs out to its radius, and a jolt.
void ShowParabolicBlast(const Prefab& effect, const ParabolicBlast& blast);
