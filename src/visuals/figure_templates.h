#pragma once

#include <string_view>

#include "engine/drawing/visual.h"
#include "engine/figures/interface_figure.h"
#include "engine/objects/object.h"
#include "records/visuals/helmet_drawing.h"
#include "records/visuals/weapon_drawing.h"

class ModularSkinSO;
class ModularZombieSkinSO;

// Whole figures, ready to be dressed. The returned object has the components that are named here.

// A soldier: WorldFigure, SkinSetupExecutor, PlayerAnimationExecutor, PlayerAimIK and
// PlayerWeaponDynamicStabilization. Below it are the objects "Weapon", "Helmet" and "Full Helmet", which
// stay in his hands and on his head. Whatever is added to them is drawn between his own pieces.
Object& AddSoldierFigure(Object& parent);

// A zombie of a family, such as "zombie" or "charger": WorldFigure, UnitAvatar, EnemySkinSetupExecutor and
// EnemyAnimationExecutor.
Object& AddZombieFigure(Object& parent, std::string_view family);

// A companion: WorldFigure with the animations "Idle", "Run", "Shoot" and "Cheer". `kind` is a skin in
// art/visuals/companion.json.
Object& AddCompanionFigure(Object& parent, std::string_view kind);

// A drawing on a bone of a soldier, such as a weapon or a helmet.
class GearPicture : public Visual {
public:
    explicit GearPicture(std::string picture, Affine drawingToBone = {})
        : picture(std::move(picture)), drawingToBone(drawingToBone) {}

    std::string picture;
    void Draw(Painter& painter) override;

private:
    Affine drawingToBone;
};

// Where a weapon is held and where it fires.
struct WeaponPoints {
    GearPicture& picture;
    Object& supportHand;
    Object& triggerHand;
    Object& muzzle;
};
// Shows the weapon. The object has to be below a soldier's "Weapon".
WeaponPoints FurnishWeapon(Object& weapon, const WeaponDrawingSO& drawing);
// Shows the helmet. The object has to be below a soldier's "Helmet" or "Full Helmet".
void FurnishHelmet(Object& helmet, const HelmetDrawingSO& drawing);

// The same figures in a box of the interface, dressed and with an idle animation, for portraits, cards and
// menus.
InterfaceFigure& AddSoldierPicture(Object& box, ModularSkinSO& skin, InterfaceFigure::View view,
                                   const WeaponDrawingSO* weapon = nullptr,
                                   const HelmetDrawingSO* helmet = nullptr);
InterfaceFigure& AddZombiePicture(Object& box, ModularZombieSkinSO& skin, InterfaceFigure::View view);
