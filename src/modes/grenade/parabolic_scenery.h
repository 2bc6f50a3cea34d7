#pragma once

#include "engine/objects/collider.h"
#include "modes/grenade/parabolic_content.h"

// The scenery of grenade defense.

// These are drawn between the sky and the units of battle/draw_order.h.
namespace parabolic_order {
constexpr int frames = -12;  // stilts, cranes and wheels
constexpr int walls = -10;
constexpr int ground = -8;
constexpr int wires = -7;
constexpr int props = -1;
}  // namespace parabolic_order

constexpr Layers latticeLayer = 1 << 1;  // slime flies through it
constexpr Vec2 bunkerTop = {-6, 12.2f};

// Builds the sky, the town, the ground and the soldiers' bunker.
void BuildParabolicScenery();

void AddParabolicWall(Object& parent, const ParabolicWall& wall);

// These are only decoration: nothing can hit them.
void AddCrane(Object& parent, Vec2 hook);
void AddWheelStand(Object& hub);
void AddHangers(Object& deck, float width, float height);
