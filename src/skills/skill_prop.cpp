#include "skills/skill_prop.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/clock.h"
#include "engine/content/named_asset.h"
#include "engine/drawing/particle_system.h"
#include "engine/interface/canvas.h"
#include "records/battle/environments.h"

namespace {

constexpr float drawingUnits = 100;  // for each world unit
constexpr float beamLength = 4;      // the length of a drawn beam, in world units
constexpr float vanishSeconds = 0.2f;

constexpr float wheelDegrees = 110, trackFrames = 5;  // for each world unit of road
constexpr float rotorSpeed = 1300;                    // degrees a second
constexpr float lowestAim = -35, highestAim = 35;     // degrees; keeps turrets from pointing through the hull

constexpr float speedLag = 0.18f;                   // seconds; a prop leans while its speed changes
constexpr float leanPerSpeed = 1.3f, mostLean = 7;  // degrees
constexpr float bobHeight = 9, bobSpeed = 4.5f;     // drawing units, radians a second
constexpr float rattleHeight = 2.2f, rattleSpeed = 42;

constexpr Color farShade = Color::Hex(0xB9B4DC);  // for vehicles behind the soldier, so that he stands out
constexpr float shadeDepth = 0.6f;  // world units; vehicles this far up the road get the full shade

const NamedAsset<MovementAndTimeConfigurationSO> pace("battle");

Affine TurnedAbout(Vec2 pivot, float angle, Vec2 scale = {1, 1}, Vec2 shift = {}) {
    return Affine::From(pivot, -angle, scale) * Affine::From(shift - pivot, 0, {1, 1});
}

Vec3 InWorld(Vec2 point) { return {point.x, point.y, 0}; }

ParticleSystem& AddSmoke(const PropLook& look, Vec3 place, float facing) {
    Object& object = Create(
        [&](Object& object) {
            auto& smoke = object.Add<ParticleSystem>();
            const bool isTrail = look.gait == PropLook::Pointing;
            smoke.picture = FindPicture("shows/common/puff_2");
            smoke.order = std::min(look.order, draw_order::units) - 1;
            smoke.rate = isTrail ? 34 : 13;
            smoke.loops = smoke.destroysItself = true;
            smoke.direction = facing > 0 ? 150 : 30;
            smoke.spread = 50;
            smoke.speed = {0.3f, isTrail ? 0.6f : 2.2f};
            smoke.size = {wholeDrawing * 0.5f, wholeDrawing * 0.95f};
            smoke.lifetime = {0.3f, 0.55f};
            smoke.angle = {-30, 30};
            smoke.endSize = isTrail ? 0.3f : 1.4f;
        },
        place);
    return *object.Get<ParticleSystem>();
}

}  // namespace

SkillProp& AddProp(Component& owner, const PropLook& look, Vec3 place) {
    return *Create(look.drawing, &owner.GetObject(), [&](Object& object) {
                object.position = place;
                object.Add<SkillProp>(look);
            }).Get<SkillProp>();
}

void ResetProps(Component& owner) {
    // Goes through a copy of the list, because a prop's exit may remove the prop from it.
    const std::vector<Object*> children = owner.GetObject().GetChildren();
    for (Object* child : children) {
        if (SkillProp* prop = child->Get<SkillProp>()) prop->atReset(*prop);
    }
}

Vec3 RightOfScreen(Vec3 place, float reach) {
    return {FightLength(GetScreenSize().x / 2) + reach, place.y, 0};
}
Vec3 LeftOfScreen(Vec3 place, float reach) { return {-RightOfScreen(place, reach).x, place.y, 0}; }

// --- Exits ---

void SkillProp::Vanishes(SkillProp& prop) { prop.FadeAway(vanishSeconds); }

void SkillProp::GoesOnUnseen(SkillProp& prop) {
    tween::Kill(prop);
    tween::To(prop, prop.alpha, 0, vanishSeconds);
}

SkillProp::Exit SkillProp::LeavesFor(Vec3 place, float seconds, Ease ease) {
    return [=](SkillProp& prop) { prop.Leave(place, seconds, ease); };
}

void SkillProp::FadeAway(float seconds) {
    atReset = GoesOn;
    everyFrame = {};
    tween::Kill(GetObject());
    tween::To(*this, alpha, 0, seconds);
    DestroyAfter(GetObject(), seconds);
    if (smoke) smoke->Stop();
}

// --- Movements ---

Tween SkillProp::MoveTo(Vec3 place, float seconds, Ease ease) {
    way.Kill();
    return way = tween::MoveLocal(GetObject(), place, seconds).SetEase(ease);
}

Tween SkillProp::JumpTo(Vec3 place, float height, int jumps, float seconds) {
    way.Kill();
    return way = tween::Jump(GetObject(), place, height, jumps, seconds).SetEase(Ease::Linear);
}

void SkillProp::Leave(Vec3 place, float seconds, Ease ease) {
    MoveTo(place, seconds, ease).OnComplete([this] { Destroy(GetObject()); });
}

void SkillProp::Strike(Tween flight, std::function<void(Vec3)> onArrival) {
    flight.OnComplete([this, onArrival = std::move(onArrival)] {
        const Vec3 place = GetPlace();
        Destroy(GetObject());
        onArrival(place);
    });
}

// --- Gestures ---

void SkillProp::PopUp(float seconds) {
    zoom = {0, 0};
    tween::To(*this, zoom, {1, 1}, seconds).SetEase(Ease::OutBack);
}

void SkillProp::Squash(Vec2 amount, float seconds) {
    zoom = Vec2{1, 1} + amount;
    tween::To(*this, zoom, {1, 1}, seconds).SetEase(Ease::OutBack);
}

void SkillProp::Recoil(float distance, float seconds) {
    recoil = distance;
    tween::To(*this, recoil, 0, seconds);
}

void SkillProp::AimAt(Vec3 target, float seconds) {
    const Vec2 way = (target - FindPoint(GetTurretPivot())).Flat();
    const float angle = Vec2{way.x * facing, way.y}.Angle();
    tween::To(*this, turretAngle, std::clamp(angle, lowestAim, highestAim), seconds);
}

void SkillProp::StretchBetween(Vec3 from, Vec3 to) {
    SetPlace(from);
    tilt = (to - from).Flat().Angle();
    zoom.x = (to - from).Flat().Length() / (beamLength * look->size);
}

// --- Each frame ---

void SkillProp::SetLook(const PropLook& newLook) {
    look = &newLook;
    order = look->order;
}

void SkillProp::Start() {
    lastPlace = GetPlace();
    if (look->gait == PropLook::Driving) shadowHeight = lastPlace.y;
    if (look->exhaust) smoke = AddSmoke(*look, FindPoint(*look->exhaust), facing);
}

void SkillProp::Update() {
    const float seconds = Now().frameSeconds;
    if (seconds <= 0) return;
    if (everyFrame) everyFrame(*this);
    const Vec2 step = (GetPlace() - std::exchange(lastPlace, GetPlace())).Flat();
    age += seconds;
    tilt += spin * seconds;
    travelled += (step.x + pace->currentMapSpeed * seconds) * facing;

    const float catchUp = std::min(1.0f, seconds / speedLag);
    const float change = step.x * facing / seconds - speed;
    speed += change * catchUp;
    lean += (std::clamp(change * leanPerSpeed, -mostLean, mostLean) - lean) * catchUp;

    if (look->gait == PropLook::Pointing && step.Length() > 0) tilt = step.Angle();
    if (look->gait == PropLook::Driving) shadowHeight = GetPlace().y;
    if (smoke && look->exhaust) smoke->GetObject().position = FindPoint(*look->exhaust);
}

void SkillProp::Destroyed() {
    if (smoke) smoke->Stop();
}

// --- Drawing ---

Affine SkillProp::GetPose() const {
    Vec2 place = offset;
    // A vehicle that rears up stays on its rear wheels.
    if (look->gait == PropLook::Driving)
        place.y += std::abs(std::sin(tilt * radiansPerDegree)) * look->shadow / 2;
    const Vec2 scale = Vec2{zoom.x * facing, zoom.y} * (look->size / drawingUnits);
    return TurnedForPictures(Affine::From(place, tilt * facing, scale));
}

Affine SkillProp::GetSprings() const {
    if (look->gait == PropLook::Flying) {
        return Affine::From({-recoil, std::sin(age * bobSpeed) * bobHeight}, lean, {1, 1});
    }
    if (look->gait == PropLook::Driving) {
        return Affine::From({-recoil / 4, std::sin(age * rattleSpeed) * rattleHeight}, -lean / 2, {1, 1});
    }
    return {};
}

Affine SkillProp::GetMotion(const PropPiece& piece) const {
    switch (piece.motion) {
        case PropPiece::Wheel:
            return TurnedAbout(piece.pivot, -travelled * wheelDegrees);
        case PropPiece::Track:
            return {};
        case PropPiece::Rotor:
            return GetSprings() * TurnedAbout(piece.pivot, age * rotorSpeed);
        case PropPiece::Turret:
            return GetSprings() * TurnedAbout(piece.pivot, turretAngle, {1, 1}, {-recoil, 0});
        case PropPiece::Arm:
            return GetSprings() * TurnedAbout(piece.pivot, 0, {reach, std::min(1.0f, 0.4f + 0.6f * reach)});
        case PropPiece::Body:
            break;
    }
    return GetSprings();
}

Vec2 SkillProp::GetTurretPivot() const {
    const auto turret = std::ranges::find(look->pieces, PropPiece::Turret, &PropPiece::motion);
    return turret == look->pieces.end() ? Vec2() : turret->pivot;
}

Vec3 SkillProp::FindPoint(Vec2 drawn) const {
    return GetPlace() + InWorld(GetPose() * (GetSprings() * drawn));
}

Vec3 SkillProp::FindTurretPoint(Vec2 drawn) const {
    return FindPoint(TurnedAbout(GetTurretPivot(), turretAngle) * drawn);
}

int SkillProp::GetFrame(const PropPiece& piece) const {
    const float count =
        piece.motion == PropPiece::Track ? std::abs(travelled) * trackFrames : age / frameSeconds;
    return static_cast<int>(count) % piece.frames + 1;
}

void SkillProp::DrawShadow(Painter& painter) const {
    constexpr float fadesAt = 9;  // world units above the road
    const float height = GetPlace().y - shadowHeight;
    const float nearness = std::clamp(1 - height / fadesAt, 0.0f, 1.0f);
    Picture shadow = Sharpen(FindPicture("effects/shadow"), 1);
    shadow.sharpness = 0;
    const Vec2 size = Vec2{look->shadow * 1.3f, 0.5f + look->shadow / 5} * (0.5f + nearness / 2);
    painter.Draw(shadow, {Vec2{0, -height} - size * 0.5f, size}, Color{}.WithAlpha(nearness));
}

void SkillProp::Draw(Painter& painter) {
    painter.alpha = std::clamp(alpha, 0.0f, 1.0f);
    if (look->shadow > 0) DrawShadow(painter);
    if (look->gait == PropLook::Driving)
        painter.tint = Mix({}, farShade, std::clamp(GetPlace().y / shadeDepth, 0.0f, 1.0f));
    // Uses each picture's copy for the normal size, so that squashing and stretching need no other copies.
    const float sharpAt = painter.GetPixelsPerUnit() * look->size / drawingUnits;
    const Affine pose = painter.transform * GetPose();
    for (const PropPiece& piece : look->pieces) {
        std::string name = fmt::format("shows/{}/{}", look->drawing, piece.name);
        if (piece.frames > 0) name += fmt::format("_{}", GetFrame(piece));
        Picture picture = Sharpen(FindPicture(name), sharpAt);
        picture.sharpness = 0;
        painter.transform = pose * GetMotion(piece);
        painter.Draw(picture);
    }
}
