#pragma once

#include "battle/weapons/auto_attack_implementation.h"
#include "battle/weapons/ranged_bullet_shell_drop.h"

// Creates the things that leave a weapon with each shot. An empty template creates nothing.

constexpr float bulletSpread = 0.15f;  // the `offset` for `AutoAttackImplementation::Attack`

// Creates a bullet at the muzzle, which waits there until one of its attacks is called. Returns null without
// a template.
AutoAttackImplementation* CreateBullet(const Template& bullet, const Object& muzzle,
                                       Object* parent = nullptr);
// The flash stays at the muzzle, even when the weapon recoils.
void ShowFlash(const Template& flash, Object& point);
void DropShell(const Template& shell, const Object* shellPoint, Facing facing);
