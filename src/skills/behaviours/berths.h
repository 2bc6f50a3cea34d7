#pragma once

#include "battle/fight_scene.h"

// On AUTO all skills come at once. Those that hover for long share the sky between the shelf of events and
// the soldier's head, each in a berth of its own; the right half is left to the numbers.
namespace berths {

constexpr Vec3 rear = FightPlace(240, 310);
constexpr Vec3 middle = FightPlace(455, 295);
constexpr Vec3 front = FightPlace(640, 325);

}  // namespace berths
