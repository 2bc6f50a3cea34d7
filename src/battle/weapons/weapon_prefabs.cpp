// Builds weapons from their content, and companions, who bring their own weapons.

#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "battle/flipbook.h"
#include "battle/units/companion_controller.h"
#include "battle/weapons/beam_weapon_implementation.h"
#include "battle/weapons/flame_thrower_weapon_implementation.h"
#include "battle/weapons/gatling_weapon_implementation.h"
#include "battle/weapons/railgun_weapon_implementation.h"
#include "battle/weapons/weapon_unit_controller.h"
#include "engine/drawing/particle_system.h"
#include "records/visuals/weapon_drawing.h"
#include "visuals/figure_templates.h"

namespace {

// Places on a weapon, measured from the trigger hand in world units.
constexpr Vec3 ejector = {0.25f, 0.2f, 0}, backEnd = {-0.9f, 0.35f, 0};
constexpr int rails = 3;
constexpr float railGap = 0.07f;  // world units

// --- Beams: children of an object of their own, not of the weapon ---

Object& AddBeamEnd(Object& beam, const std::string& name, float size) {
    return Create(name, &beam, [&](Object& end) {
        auto& glow = end.Add<Flipbook>();
        glow.name = "effects/flash_laser";
        glow.size = {size, size};
        glow.secondsEach = 0.04f;
        glow.loops = true;
        glow.order = draw_order::bullets + 1;
    });
}

LineVisual& AddLine(Object& beam, const std::string& name, float width, const char* picture) {
    return *Create(name, &beam, [&](Object& object) {
                auto& line = object.Add<LineVisual>();
                line.startWidth = line.endWidth = width;
                line.picture = FindPicture(picture);
                line.order = draw_order::bullets;
            }).Get<LineVisual>();
}

void FurnishBeam(Object& weapon) {
    auto& beam = weapon.Add<BeamWeaponImplementation>();
    Object& rays = Create("Beam", nullptr);
    beam.beamStart = AddBeamEnd(rays, "Start", 1.5f);
    beam.beamEnd = AddBeamEnd(rays, "End", 2.2f);
    beam.lineCenter = AddLine(rays, "Center", 0.5f, "effects/beam_1");
    beam.lineUpper = AddLine(rays, "Upper", 0.36f, "effects/beam_1");
    beam.lineLower = AddLine(rays, "Lower", 0.36f, "effects/beam_1");
    for (const char* texture : {"effects/beam_1", "effects/beam_2", "effects/beam_3"}) {
        beam.textures.push_back(FindPicture(texture));
    }
}

void FurnishRailgun(Object& weapon, WeaponUnitController& controller) {
    auto& railgun = weapon.Add<RailgunWeaponImplementation>();
    railgun.muzzlePrefab = Prefab("laser_flash");
    const Vec3 muzzle = controller.muzzlePointList.front()->position;
    controller.muzzlePointList.clear();
    Object& rays = Create("Rail beams", nullptr);
    for (int i = 0; i < rails; ++i) {
        const Vec3 place = muzzle + Vec3{0, railGap * static_cast<float>(i - 1), 0};
        Object& rail = AddPoint(weapon, "Rail", place);
        controller.muzzlePointList.push_back(rail);
        railgun.muzzleList.push_back(rail);
        railgun.beamStart.push_back(AddPoint(rays, "Start", {}));
        railgun.beamEnd.push_back(AddBeamEnd(rays, "End", 0.9f));
        railgun.lineCenter.push_back(AddLine(rays, "Ray", 0.2f, "effects/laser_beam"));
    }
    controller.muzzleVFXPointList = controller.muzzlePointList;
}

// --- Flame throwers and gatling guns ---

void FurnishFlame(Object& flame) {
    auto& fire = flame.Add<Flipbook>();
    fire.name = "effects/flame_jet";
    fire.size = {2.15f, 1.1f};
    fire.secondsEach = 0.08f;
    fire.order = draw_order::bullets;
}

void FurnishFlameThrower(Object& weapon) {
    auto& thrower = weapon.Add<FlameThrowerWeaponImplementation>();
    thrower.flameVFX = FurnishFlame;
    thrower.impactVFXPrefab = Prefab("fire_hit");
}

// The particles leave the muzzle only when the weapon plays them.
ParticleSystem& AddParticles(Object& muzzle, const std::string& name, const char* picture) {
    return *Create(name, &muzzle, [&](Object& object) {
                auto& particles = object.Add<ParticleSystem>();
                particles.picture = FindPicture(picture);
                particles.order = draw_order::bullets;
                particles.playsWhenShown = false;
            }).Get<ParticleSystem>();
}

void FurnishGatling(Object& weapon, const WeaponSO& model, Object& muzzle) {
    ParticleSystem& sparks = AddParticles(muzzle, "Barrels", "effects/sparkle");
    sparks.loops = true;
    sparks.rate = 24;
    sparks.direction = 0;
    sparks.spread = 50;
    sparks.speed = {2, 6};
    sparks.size = {0.2f, 0.45f};
    sparks.lifetime = {0.1f, 0.2f};

    auto& gatling = weapon.Add<GatlingWeaponImplementation>();
    gatling.bulletShellPrefab = model.bulletShellPrefab;
    gatling.gatlingVFX = sparks;
}

ParticleSystem& AddOverheatSmoke(Object& muzzle) {
    ParticleSystem& smoke = AddParticles(muzzle, "Overheated", "effects/smoke_1");
    smoke.rate = 14;
    smoke.duration = 0.8f;
    smoke.direction = 90;
    smoke.spread = 40;
    smoke.speed = {0.6f, 1.4f};
    smoke.size = {0.5f, 0.9f};
    smoke.lifetime = {0.4f, 0.7f};
    smoke.endSize = 1.8f;
    smoke.startColor = Color{}.WithAlpha(0.7f);
    return smoke;
}

void FurnishContinuous(Object& weapon, const WeaponSO& model, WeaponUnitController& controller) {
    Object& muzzle = *controller.muzzlePointList.front();
    switch (model.continuousKind) {
        case ContinuousKind::None:
            return;
        case ContinuousKind::Beam:
            FurnishBeam(weapon);
            break;
        case ContinuousKind::FlameThrower:
            FurnishFlameThrower(weapon);
            break;
        case ContinuousKind::Gatling:
            FurnishGatling(weapon, model, muzzle);
            break;
        case ContinuousKind::Railgun:
            FurnishRailgun(weapon, controller);
            break;
    }
    auto& implementation = *weapon.Get<ContinuousWeaponImplementation>();
    implementation.overheatVFXList.push_back(AddOverheatSmoke(muzzle));
    implementation.startAudioClip = model.startAudioClip;
    implementation.loopAudioClip = model.loopAudioClip;
    implementation.endAudioClip = model.endAudioClip;
    if (!model.loopAudioClip) return;
    auto& channel = weapon.Add<AudioChannel>();
    channel.loop = true;
    implementation.loopAudioSource = channel;
}

void Furnish(Object& object, const WeaponSO& model) {
    auto& weapon = object.Add<WeaponUnitController>();
    static_cast<WeaponSettings&>(weapon) = model;
    const WeaponPoints points = FurnishWeapon(object, *model.drawing);
    weapon.weaponList.push_back(points.picture);
    weapon.muzzlePointList.push_back(points.muzzle);
    weapon.muzzleVFXPointList.push_back(points.muzzle);
    weapon.muzzleBackVFXPointList.push_back(AddPoint(object, "Back", points.triggerHand.position + backEnd));
    weapon.shellPoint = AddPoint(object, "Ejector", points.triggerHand.position + ejector);
    weapon.supportHandTransform = points.supportHand;
    weapon.triggerHandTransform = points.triggerHand;
    FurnishContinuous(object, model, weapon);
}

const bool canFurnishWeapons = [] {
    furnishWeapon = Furnish;
    return true;
}();

// --- Companions ---

void FurnishCompanion(Object& object) {
    auto& companion = object.Add<CompanionController>();
    companion.body = AddCompanionFigure(object, "dog").Get<WorldFigure>();
    companion.muzzle = AddPoint(object, "Muzzle", {0.75f, 0.55f, 0});
}

const RegisteredPrefab companion("companion", FurnishCompanion);

}  // namespace
