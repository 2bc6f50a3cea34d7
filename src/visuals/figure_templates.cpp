#include "visuals/figure_templates.h"

#include "records/visuals/skins.h"
#include "visuals/enemy_animation_executor.h"
#include "visuals/enemy_skin_setup_executor.h"
#include "visuals/pictured_gear.h"
#include "visuals/player_aim_ik.h"
#include "visuals/player_animation_executor.h"
#include "visuals/player_weapon_dynamic_stabilization.h"
#include "visuals/skin_setup_executor.h"
#include "visuals/unit_avatar.h"

namespace {

constexpr std::string_view soldier = "soldier";

}  // namespace

void GearPicture::Draw(Painter& painter) {
    painter.transform = painter.transform * drawingToBone;
    painter.Draw(FindPicture(picture));
}

Object& AddSoldierFigure(Object& parent) {
    return Create("Soldier Figure", &parent, [](Object& figure) {
        auto& world = figure.Add<WorldFigure>(soldier);
        figure.Add<SkinSetupExecutor>().SetSkeleton(world.figure);
        figure.Add<PlayerAnimationExecutor>();
        figure.Add<PlayerAimIK>().skeletonAnimation = world;
        figure.Add<PlayerWeaponDynamicStabilization>().skeletonAnimation = world;
        Create("Weapon", &figure, [](Object& object) { object.Add<BoneFollower>("gun", "Weapon"); });
        for (const char* name : {"Helmet", "Full Helmet"}) {
            Create(name, &figure, [](Object& object) { object.Add<BoneFollower>("head", "Helmet"); });
        }
    });
}

Object& AddZombieFigure(Object& parent, std::string_view family) {
    return Create("Zombie Figure", &parent, [family](Object& figure) {
        auto& world = figure.Add<WorldFigure>(family);
        auto& avatar = figure.Add<UnitAvatar>();
        avatar.skeletonAnimation = world;
        figure.Add<EnemySkinSetupExecutor>().SetSkeleton(world.figure);
        figure.Add<EnemyAnimationExecutor>().SetAvatar(avatar);
    });
}

Object& AddCompanionFigure(Object& parent, std::string_view kind) {
    return Create("Companion Figure", &parent, [kind](Object& object) {
        Figure& figure = object.Add<WorldFigure>("companion").figure;
        figure.SetSkin(kind);
        figure.tracks.Set(0, "Idle", Play::Looped);
    });
}

WeaponPoints FurnishWeapon(Object& weapon, const WeaponDrawingSO& drawing) {
    const FigureModel& model = FindFigureModel(soldier);
    const Affine drawingToBone = model.DrawingToBone(model.FindBone("gun"));
    auto& picture = weapon.Add<GearPicture>(drawing.picture, drawingToBone);
    auto addPoint = [&](const char* name, Vec2 drawn) -> Object& {
        Object& point = Create(name, &weapon);
        const Vec2 place = drawingToBone * drawn;
        point.position = {place.x, place.y, 0};
        return point;
    };
    return {picture, addPoint("Support Hand", drawing.supportHand),
            addPoint("Trigger Hand", drawing.triggerHand), addPoint("Muzzle", drawing.muzzle)};
}

void FurnishHelmet(Object& helmet, const HelmetDrawingSO& drawing) {
    const FigureModel& model = FindFigureModel(soldier);
    helmet.Add<GearPicture>(drawing.picture, model.DrawingToBone(model.FindBone("head")));
}

InterfaceFigure& AddSoldierPicture(Object& box, ModularSkinSO& skin, InterfaceFigure::View view,
                                   const WeaponDrawingSO* weapon, const HelmetDrawingSO* helmet) {
    auto& picture = box.Add<InterfaceFigure>(soldier);
    picture.view = view;
    box.Add<SkinSetupExecutor>();
    auto& gear = box.Add<PicturedGear>();
    gear.weapon = weapon;
    gear.helmet = helmet;
    auto& executor = box.Add<PlayerAnimationExecutor>();
    executor.SetSkeleton(picture.figure, &skin, nullptr, FollowGameSpeed::No);
    executor.Dress(weapon ? "Medium" : "Unarmed", helmet ? helmet->GetAnimationType() : "Off");
    picture.figure.tracks.Set(0, weapon ? "ANIM_Medium_Idle" : "ANIM_Unarmed_Idle", Play::Looped);
    return picture;
}

InterfaceFigure& AddZombiePicture(Object& box, ModularZombieSkinSO& skin, InterfaceFigure::View view) {
    auto& picture = box.Add<InterfaceFigure>(skin.figure);
    picture.view = view;
    auto& executor = box.Add<EnemySkinSetupExecutor>();
    executor.SetSkeleton(picture.figure);
    executor.Dress(skin, {});
    picture.figure.tracks.Set(0, "ANIM_Z_Idle_1", Play::Looped);
    return picture;
}
