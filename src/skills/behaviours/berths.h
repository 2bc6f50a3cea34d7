#pragma once

#include "battle/fight_scene.h"

// On AUTO all skills come at once. Those that hover for long share the sky between the shelf of events and
// the soldier's head, each in a berth of its own; the right half is left to the numbers.
namespace berths {

constexpr Vec3 rear = FightPlace(235, 300);
constexpr Vec3 middle = FightPlace(490, 295);
constexpr Vec3 front = FightPlace(665, 365);

}  // namespace berths
