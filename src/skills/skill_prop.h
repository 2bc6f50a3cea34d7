#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "engine/drawing/visual.h"
#include "engine/objects/tween.h"

class ParticleSystem;

// The drawings of art/skills/shows/ face right, but for bombs, which point down. Their middle is the ground
// below what stands on the road, and the centre of what flies. Points on them are in their own units, 100 to
// one of the world, with y pointing down.

constexpr float frameSeconds = 1 / 15.0f;  // of all that is drawn in frames
constexpr float wholeDrawing = 12;         // world units: the drawings of art/skills/shows/ are so large

// One group of a drawing.
struct PropPiece {
    enum Motion {
        Body,    // rides on the springs; its frames follow the clock
        Wheel,   // turns with the road
        Track,   // its frames follow the road
        Rotor,   // turns all the time
        Turret,  // follows `SkillProp::turretAngle`, and recoils
        Arm,     // grows and shrinks with `SkillProp::reach`
    };
    const char* name;
    int frames = 0;  // "name_1", "name_2" ...; 0: only "name"
    Motion motion = Body;
    Vec2 pivot;
};

// How a prop is put together, and how it carries itself.
struct PropLook {
    enum Gait {
        Plain,
        Flying,    // bobs, and leans into its way
        Driving,   // rattles, and nods when it brakes
        Pointing,  // turns its nose where it goes
    };
    const char* drawing;
    std::vector<PropPiece> pieces;  // back to front
    Gait gait = Plain;
    int order = draw_order::bullets;
    float size = 1;
    float shadow = 0;             // its width, in world units
    std::optional<Vec2> exhaust;  // where smoke leaves it
};

// A thing that a skill puts on the field for a while: a plane, a tank, a bomb, a beam.
class SkillProp : public Visual {
public:
    explicit SkillProp(const PropLook& look) { SetLook(look); }

    // What becomes of it when its skill is reset.
    using Exit = std::function<void(SkillProp&)>;
    static void Vanishes(SkillProp& prop);
    static void GoesOn(SkillProp&) {}
    static void GoesOnUnseen(SkillProp& prop);
    static Exit LeavesFor(Vec3 place, float seconds, Ease ease = Ease::OutQuad);
    Exit atReset = Vanishes;

    std::function<void(SkillProp&)> everyFrame;  // for what follows something

    float facing = 1;  // -1: to the left. Set it before the prop starts

    // For the eye alone: none of these changes its place.
    Vec2 zoom = {1, 1}, offset;
    float alpha = 1;
    float tilt = 0, spin = 0;  // degrees, and degrees a second
    float turretAngle = 0, recoil = 0, reach = 1;
    float shadowHeight = 0;  // of the road below it, while it is in the air

    void SetLook(const PropLook& look);
    Vec3 GetPlace() const { return GetObject().position; }
    void SetPlace(Vec3 place) { GetObject().position = place; }
    Vec3 FindPoint(Vec2 drawn) const;
    Vec3 FindTurretPoint(Vec2 drawn) const;
    float GetAim() const {
        return facing > 0 ? turretAngle : 180 - turretAngle;
    }  // of its turret, in the world

    // Each way takes the place of the one it is on.
    Tween MoveTo(Vec3 place, float seconds, Ease ease = Ease::OutQuad);
    Tween JumpTo(Vec3 place, float height, int jumps, float seconds);
    void Leave(Vec3 place, float seconds, Ease ease = Ease::OutQuad);  // and is gone
    // At the end of `way` it is gone, and has struck there.
    void Strike(Tween way, std::function<void(Vec3)> onArrival);

    void PopUp(float seconds);
    void Squash(Vec2 amount, float seconds);
    void Recoil(float distance, float seconds);
    void AimAt(Vec3 target, float seconds);
    void StretchBetween(Vec3 from, Vec3 to);  // a beam
    void FadeAway(float seconds);             // stops where it is, and is gone

    void Start() override;
    void Update() override;
    void Draw(Painter& painter) override;
    void Destroyed() override;

private:
    Affine GetPose() const;     // from the drawing to the object
    Affine GetSprings() const;  // these two within the drawing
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

// It belongs to the skill `owner`, whose object stands in the middle of the world.
SkillProp& AddProp(Component& owner, const PropLook& look, Vec3 place);
void ResetProps(Component& owner);

// The same height, just beyond the edge of this screen for something that reaches so far from its middle.
Vec3 LeftOfScreen(Vec3 place, float reach);
Vec3 RightOfScreen(Vec3 place, float reach);
