#pragma once

#include "battle/draw_order.h"
#include "engine/drawing/visual.h"
#include "skills/skill_cast.h"
#include "skills/skill_prop.h"

// Effects of skills. All but `DarkOverlay` end by themselves.

// The frames of a drawing, shown one after another, with sparks that fly off.
struct SkillEffect {
    const char* pictures;  // "bomber/blast"
    int frames;
    float size = 1;
    int order = draw_order::bullets;
    const char* sparks = nullptr;
    int sparkCount = 0;
    float secondsEach = frameSeconds;
};
Object& ShowEffect(const SkillEffect& effect, Vec3 place);
void DamageAllEnemies(const SkillHit& hit, const SkillEffect& onEach);

// Leaves the mark of a blast on the road. It fades away.
void LeaveScorch(Vec3 place, float size);

// An ordinary bullet with a skill's own look.
struct SkillBullet {
    const PropLook& look;
    const SkillEffect& impact;
    float longestFlight;  // seconds
};
void FireBullet(const SkillBullet& bullet, Vec3 muzzle, const EnemyRef& target, const SkillHit& hit);

// A `strength` of 2 is right for a plane that passes low, and 3 for its bomb.
void ShakeCamera(float seconds, float strength, int vibrato);

// Darkens the scenery, but not the fighters in it. If there are several, only the darkest one is drawn.
class DarkOverlay : public Visual {
public:
    DarkOverlay() { order = draw_order::darkness; }

    void FadeTo(float newDepth, float seconds);
    void Draw(Painter& painter) override;
    static float GetDeepest();  // 0 to 1

private:
    float depth = 0;
    const Listed<DarkOverlay> listed{*this};
};
