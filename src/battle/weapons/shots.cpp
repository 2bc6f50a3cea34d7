#include "battle/weapons/shots.h"

namespace {

constexpr float flashSeconds = 1;

}  // namespace

AutoAttackImplementation* CreateBullet(const Template& bullet, const Object& muzzle, Object* parent) {
    if (!bullet) return nullptr;
    Object& object = Create(bullet, muzzle.GetWorldPosition(), parent);
    const Affine world = muzzle.ToWorld();
    object.angle = Vec2{world.xx, world.yx}.Angle();
    return object.Get<AutoAttackImplementation>();
}

void ShowFlash(const Template& flash, Object& point) {
    if (flash) DestroyAfter(Create("Flash", &point, flash), flashSeconds);
}

void DropShell(const Template& shell, const Object* shellPoint, Facing facing) {
    if (!shell || !shellPoint) return;
    if (auto* drop = Create(shell, shellPoint->GetWorldPosition()).Get<RangedBulletShellDrop>()) {
        drop->Drop(facing);
    }
}
