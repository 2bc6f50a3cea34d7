#include "modes/grenade/parabolic_props.h"

#include "battle/draw_order.h"
#include "battle/flipbook.h"
#include "engine/drawing/line_visual.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/theme.h"
#include "engine/objects/collider.h"
#include "engine/objects/tween.h"
#include "modes/grenade/parabolic_defense_manager.h"
#include "modes/grenade/parabolic_scenery.h"
#include "widgets/sounds.h"

namespace {

constexpr float drawingSize = 6;  // world units; the size of a prop's drawing
constexpr float fuseSeconds = 0.25f, fallSeconds = 2, signalSeconds = 1, turnSeconds = 2.35f;
constexpr float eventSeconds = 3;  // how long the next turn waits
constexpr float wireDepth = -1.9f;
constexpr Vec2 armSize = {7, 0.9f};
constexpr float armDrop = 3.2f;  // a deck hangs this far below its pivot

const Sound barrelSound("explosion"), boxSound("box_break"), chainSound("chain_snap"),
    crashSound("weight_crash");
const Sound sparkSound("panel_spark"), wheelSound("wheel_turn");

ParabolicLevelController& GetLevel() { return *GetParabolicDefense().currentParabolicLevelController; }

}  // namespace

void ParabolicProp::BuildBody(const char* tag, const char* picture, Vec2 size) {
    GetObject().tag = tag;
    GetObject().Add<Collider>().size = size;
    sprite = &GetObject().Add<Sprite>(picture, Vec2{drawingSize, drawingSize});
    sprite->order = parabolic_order::props;
}

// --- Barrels and boxes ---

void ParabolicBarrel::DoCollisionEffect() {
    if (std::exchange(exploded, true)) return;
    const ParabolicBlast blast = GetBlast();
    GetLevel().HurtZombies(blast);
    for (ParabolicBarrel* other : GetLevel().BarrelsList) {
        if (blast.Reaches(*other)) other->ExplodeByFire();
    }
    GetLevel().BreakBoxes(blast);
    ShowParabolicBlast(Prefab("explosion"), blast);
    ShowParabolicEffect(Prefab("scrap_burst"), blast.center, 2.2f);
    PlayOneShotImpacts(barrelSound);
    GetParabolicDefense().Watch(GetObject());
    GetParabolicDefense().RenewAwaitTurn();
    GetObject().SetActive(false);
}

void ParabolicBarrel::ExplodeByFire() {
    if (!exploded && !IsBurning()) fuse = StartRoutine(Burn());
}

Routine ParabolicBarrel::Burn() {
    tween::To(*sprite, &Sprite::size, sprite->size * 1.35f, fuseSeconds).SetEase(Ease::InQuad);
    tween::To(*sprite, &Sprite::color, theme::number, fuseSeconds);
    co_await Seconds(fuseSeconds);
    DoCollisionEffect();
}

void ParabolicBox::DoCollisionEffect() {
    if (std::exchange(broken, true)) return;
    ShowParabolicEffect(Prefab("splinters"), GetPlace(), 2);
    PlayOneShotMiddle(boxSound);
    GetObject().SetActive(false);
}

// --- Weights ---

ParabolicBlast ParabolicAvalanche::GetBlast() const {
    const ParabolicSettingsSO& settings = GetParabolicSettings();
    return {{GetPlace().x, goDown + size.y / 2}, settings.weightAOE, settings.weightDamage};
}

void ParabolicAvalanche::DoCollisionEffect() {
    if (std::exchange(isFalling, true)) return;
    GetParabolicDefense().FollowEvent(GetObject(), eventSeconds);
    sprite->order = draw_order::bullets;
    PlayOneShotMiddle(chainSound);
    GetObject().angle = -20;
    tween::Rotate(GetObject(), 0, fallSeconds * 0.8f).SetEase(Ease::OutElastic);
    tween::MoveLocalY(GetObject(), GetBlast().center.y, fallSeconds)
        .SetEase(Ease::InQuart)
        .OnComplete([this] { Land(); });
}

void ParabolicAvalanche::Land() {
    const ParabolicBlast blast = GetBlast();
    GetLevel().HurtZombies(blast);
    GetLevel().BreakBoxes(blast);
    GetLevel().SetOffBarrels(blast);
    ShowParabolicBlast(Prefab("corpse_puff"), blast);
    ShowParabolicEffect(Prefab("scrap_burst"), blast.center, 3);
    PlayOneShotHigh(crashSound);
    GetObject().SetActive(false);
}

// --- The panel and its wheel ---

void ParabolicElectricityPanel::Wake() {
    BuildBody("ElectricityPanel", "grenade/panel", size);
    const Vec2 end = wireEnd - GetPlace();
    auto& wire = GetObject().Add<LineVisual>();
    wire.points = {{0, -size.y / 2}, {0, end.y + wireDepth}, {end.x, end.y + wireDepth}, end};
    wire.startWidth = wire.endWidth = 0.35f;
    wire.startColor = wire.endColor = theme::number;
    wire.order = parabolic_order::wires;
}

Routine ParabolicElectricityPanel::SendSignals() {
    GetParabolicDefense().FollowEvent(*eventTransformPositionCameraFollow, eventSeconds);
    PlayOneShotMiddle(sparkSound);
    Object& spark = Create("Spark", &GetObject(), [](Object& object) {
        auto& flashes = object.Add<Flipbook>();
        flashes.name = "effects/hit_laser";
        flashes.size = {11, 11};
        flashes.loops = true;
        flashes.order = draw_order::bullets;
    });
    const std::vector<Vec2> way = GetObject().Get<LineVisual>()->points;
    for (const Vec2 corner : way) {
        const float seconds = signalSeconds / static_cast<float>(way.size());
        tween::MoveLocal(spark, {corner.x, corner.y}, seconds).SetEase(Ease::Linear);
        co_await Seconds(seconds);
    }
    Destroy(spark);
    for (const Ref<ParabolicElectricityReceiver>& receiver : ParabolicElectricityReceiversList)
        receiver->DoSignal();
}

void ParabolicSpinWheel::Build(float radius) {
    AddWheelStand(GetObject());
    wheelSpin = &Create("Wheel", &GetObject());
    wheelSpin->Add<Sprite>("grenade_wheel/wheel", Vec2{2.2f, 2.2f} * radius).order = parabolic_order::frames;
    for (const Vec2 side : {Vec2{0, -1}, Vec2{1, 0}, Vec2{0, 1}, Vec2{-1, 0}}) {
        Object& pivot = Create("Pivot", wheelSpin);
        pivot.position = {side.x * radius, side.y * radius};
        Object& arm = *basesArms.emplace_back(&Create("Arm", &pivot));
        arm.position.y = -armDrop;
        AddHangers(arm, armSize.x, armDrop);
        AddParabolicWall(arm, {ParabolicWall::Kind::Girder, {0, -armSize.y}, armSize});
    }
}

void ParabolicSpinWheel::DoSignal() {
    const auto turn = [](Object& object, float by) {
        tween::Kill(object);
        tween::Rotate(object, object.angle + by, turnSeconds).SetEase(Ease::OutCubic);
    };
    for (Object* arm : basesArms) turn(*arm->GetParent(), -90);
    turn(*wheelSpin, 90);
    PlayOneShotMiddle(wheelSound);
}
