#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "engine/drawing/visual.h"
#include "engine/objects/tween.h"

class ParticleSystem;

// The drawings in art/skills/shows/ face right, except for bombs and drops, which point down. The middle of a
// drawing is the ground below things that stand on the road, and the centre of things that fly. Points on a
// drawing are in its own units, 100 for each world unit, with y pointing down.

constexpr float frameSeconds = 1 / 15.0f;  // how long a frame of a drawing is usually shown
constexpr float wholeDrawing = 12;         // world units; the size of each drawing in art/skills/shows/

// One group of a drawing.
struct PropPiece {
    enum Motion {
        Body,    // rides on the springs; its frames change with time
        Wheel,   // turns as the prop drives
        Track,   // its frames change as the prop drives
        Rotor,   // turns all the time
        Turret,  // follows `SkillProp::turretAngle`, and recoils
        Arm,     // grows and shrinks with `SkillProp::reach`
    };
    const char* name;
    int frames = 0;  // "name_1", "name_2" ...; 0: only "name"
    Motion motion = Body;
    Vec2 pivot;
};

// How a prop is put together, and how it moves.
struct PropLook {
    enum Gait {
        Plain,
        Flying,    // bobs, and leans while it speeds up or slows down
        Driving,   // rattles, and nods when it brakes
        Pointing,  // points its nose where it is going
    };
    const char* drawing;
    std::vector<PropPiece> pieces;  // back to front
    Gait gait = Plain;
    int order = draw_order::bullets;
    float size = 1;
    float shadow = 0;             // width of the shadow, in world units
    std::optional<Vec2> exhaust;  // where smoke comes out
};

// A thing that a skill puts on the field for a while: a plane, a tank, a bomb, a beam.
class SkillProp : public Visual {
public:
    explicit SkillProp(const PropLook& look) { SetLook(look); }

    // What happens to the prop when its skill is reset.
    using Exit = std::function<void(SkillProp&)>;
    static void Vanishes(SkillProp& prop);
    static void GoesOn(SkillProp&) {}
    static void GoesOnUnseen(SkillProp& prop);
    static Exit LeavesFor(Vec3 place, float seconds, Ease ease = Ease::OutQuad);
    Exit atReset = Vanishes;

    std::function<void(SkillProp&)> everyFrame;  // for props that follow something

    float facing = 1;  // -1: to the left. Set it before the prop starts

    // These change only how the prop looks, not its place.
    Vec2 zoom = {1, 1}, offset;
    float alpha = 1;
    float tilt = 0, spin = 0;  // degrees, and degrees a second
    float turretAngle = 0, recoil = 0, reach = 1;
    float shadowHeight = 0;  // the height of the road below the prop, while it is in the air

    void SetLook(const PropLook& look);
    Vec3 GetPlace() const { return GetObject().position; }
    void SetPlace(Vec3 place) { GetObject().position = place; }
    Vec3 FindPoint(Vec2 drawn) const;
    Vec3 FindTurretPoint(Vec2 drawn) const;
    // The direction of the turret in the world, in degrees.
    float GetAim() const { return facing > 0 ? turretAngle : 180 - turretAngle; }

    // A new movement replaces the current one.
    Tween MoveTo(Vec3 place, float seconds, Ease ease = Ease::OutQuad);
    Tween JumpTo(Vec3 place, float height, int jumps, float seconds);
    void Leave(Vec3 place, float seconds, Ease ease = Ease::OutQuad);  // removes the prop at the end
    // At the end of this movement, removes the prop and calls `onArrival` with its place.
    void Strike(Tween way, std::function<void(Vec3)> onArrival);

    void PopUp(float seconds);
    void Squash(Vec2 amount, float seconds);
    void Recoil(float distance, float seconds);
    void AimAt(Vec3 target, float seconds);
    void StretchBetween(Vec3 from, Vec3 to);  // for a beam
    void FadeAway(float seconds);             // stops the prop where it is, and removes it

    void Start() override;
    void Update() override;
    void Draw(Painter& painter) override;
    void Destroyed() override;

private:
    Affine GetPose() const;     // from the drawing to the object
    Affine GetSprings() const;  // within the drawing, like `GetMotion`
    Affine GetMotion(const PropPiece& piece) const;
    Vec2 GetTurretPivot() const;
    int GetFrame(const PropPiece& piece) const;
    void DrawShadow(Painter& painter) const;

    const PropLook* look = nullptr;
    Ref<ParticleSystem> smoke;
    Tween way;
    Vec3 lastPlace;
    float age = 0;        // seconds
    float travelled = 0;  // world units of road
    float speed = 0;      // forwards, smoothed
    float lean = 0;       // degrees
};

// The prop belongs to the skill `owner`, whose object is at the origin of the world.
SkillProp& AddProp(Component& owner, const PropLook& look, Vec3 place);
void ResetProps(Component& owner);

// These return a place at the same height, just beyond the edge of the screen for a prop that reaches this
// far from its middle.
Vec3 LeftOfScreen(Vec3 place, float reach);
Vec3 RightOfScreen(Vec3 place, float reach);
