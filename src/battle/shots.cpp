#include "battle/shots.h"

#include <cmath>

namespace {

constexpr float flashSeconds = 1;
constexpr float degrees = 57.29577951308232f;

Object& CreateAlong(const Template& thing, const Object& point, Object* parent = nullptr) {
    Object& object = Create(thing, point.GetWorldPosition(), parent);
    const Affine world = point.ToWorld();
    object.angle = std::atan2(world.yx, world.xx) * degrees;
    return object;
}

}  // namespace

AutoAttackImplementation* CreateBullet(const Template& bullet, const Object& muzzle, Object* parent) {
    return bullet ? CreateAlong(bullet, muzzle, parent).Get<AutoAttackImplementation>() : nullptr;
}

void ShowFlash(const Template& flash, const Object& point, Facing facing) {
    if (!flash) return;
    Object& object = CreateAlong(flash, point);
    if (facing == Facing::Left) object.scale.x = -object.scale.x;
    DestroyAfter(object, flashSeconds);
}

void DropShell(const Template& shell, const Object* shellPoint, Facing facing) {
    if (!shell || !shellPoint) return;
    if (auto* drop = Create(shell, shellPoint->GetWorldPosition()).Get<RangedBulletShellDrop>()) {
        drop->Drop(facing);
    }
}
