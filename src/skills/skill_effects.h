#pragma once

#include "battle/draw_order.h"
#include "engine/drawing/visual.h"
#include "skills/skill_cast.h"
#include "skills/skill_prop.h"

// What a skill sets off and then leaves alone: each of these plays out and removes itself.

// Frames of a drawing in turn, and small things that fly off.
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

// The mark of a blast, which stays on the road and fades.
void LeaveScorch(Vec3 place, float size);

// An ordinary bullet in a skill's own look.
struct SkillBullet {
    const PropLook& look;
    const SkillEffect& impact;
    float longestFlight;  // seconds
};
void FireBullet(const SkillBullet& bullet, Vec3 muzzle, const EnemyRef& target, const SkillHit& hit);

// `strength` 2 is a plane that passes low, 3 its bomb.
void ShakeCamera(float seconds, float strength, int vibrato);

// Darkens the scenery, not those who stand in it. Of several only the deepest is seen.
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
