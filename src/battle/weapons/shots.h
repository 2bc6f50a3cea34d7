#pragma once

#include "battle/weapons/auto_attack_implementation.h"
#include "battle/weapons/ranged_bullet_shell_drop.h"

// What leaves a weapon with each shot. Templates may be empty: then there is nothing to see.

constexpr float bulletSpread = 0.15f;  // how well weapons aim, see `AutoAttackImplementation::Attack`

// A bullet that waits at the muzzle for its attack; none without a template.
AutoAttackImplementation* CreateBullet(const Template& bullet, const Object& muzzle,
                                       Object* parent = nullptr);
// Stays at the muzzle, also when the weapon kicks.
void ShowFlash(const Template& flash, Object& point);
void DropShell(const Template& shell, const Object* shellPoint, Facing facing);
