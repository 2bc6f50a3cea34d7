// A unicorn on a cloud gulps, and then spews a rainbow at the enemies. It does not follow the game's speed.

#include "skills/behaviours/approach.h"
#include "skills/skill_implementation.h"

namespace {

constexpr float size = 0.76f;
constexpr Vec3 farthestMouth = FightPlace(930, 348);
const Vec3 gushLength = Vec3{4.7f, -3.9f, 0} * size;
constexpr float catchUp = 3;  // speed, as a multiple of the distance to the crowd
constexpr float gulpSeconds = 0.5f, gushSeconds = 0.15f;

// The head is drawn in two halves, so that the stream can come out between them.
const PropLook backLook = {
    .drawing = "rainbow", .pieces = {{"back"}}, .order = draw_order::aircraft, .size = size};
const PropLook streamLook = {
    .drawing = "rainbow", .pieces = {{"stream", 4}}, .order = draw_order::aircraft, .size = size};
const PropLook unicornLook = {
    .drawing = "rainbow", .pieces = {{"unicorn"}}, .order = draw_order::aircraft, .size = size};
const PropLook splashLook = {
    .drawing = "rainbow", .pieces = {{"splash", 4}}, .order = draw_order::aircraft, .size = size};
const SkillEffect sparkle = {
    .pictures = "prism/hit", .frames = 4, .size = 0.6f, .sparks = "icons/star", .sparkCount = 1};

class SkillPukeRainbows : public ISkillImplementation {
    Routine ExecuteSkillSequence(SkillCast cast) override {
        SkillTimeline time;
        StartRoutine(RainbowParticlesSequence(cast.Model().skillDuration));
        co_await time.Fixed(gulpSeconds);

        for (int hit = 0; hit < cast.Model().repetitions; ++hit) {
            if (CountEnemiesInRange() > 0) DamageAllEnemies(cast.Roll(), sparkle);
            co_await time.Fixed(cast.Model().OneRepetitionDuration);
        }
    }

    Routine RainbowParticlesSequence(float seconds) {
        SkillTimeline time;
        const float facing = Approach::ToAll().Facing();
        SkillProp& back = AddProp(*this, backLook, FindMouth(facing));
        back.facing = facing;
        back.everyFrame = [facing](SkillProp& back) {
            const float share = std::min(1.0f, catchUp * Now().frameSeconds);
            back.SetPlace(back.GetPlace() + (FindMouth(facing) - back.GetPlace()) * share);
        };
        SkillProp& stream = AddPart(streamLook, back);
        SkillProp& unicorn = AddPart(unicornLook, back);
        stream.zoom = {0, 0};
        for (SkillProp* half : {&back, &unicorn}) half->PopUp(0.25f);
        co_await time.Fixed(gulpSeconds - gushSeconds);

        tween::To(stream, stream.zoom, {1, 1}, gushSeconds);
        for (SkillProp* half : {&back, &unicorn}) {
            tween::To(*half, half->zoom, {1.07f, 0.94f}, 0.1f).Yoyo();
            tween::To(*half, half->tilt, 5, 0.2f).SetEase(Ease::InOutSine).Yoyo();
        }
        co_await time.Fixed(gushSeconds);

        SkillProp& splash = AddPart(splashLook, back, {gushLength.x * facing, gushLength.y, 0});
        splash.PopUp(0.2f);
        co_await time.Fixed(seconds - gulpSeconds);

        for (SkillProp* part : {&back, &stream, &unicorn, &splash}) part->FadeAway(0.3f);
    }

    // Returns where the unicorn's mouth has to be, so that the rainbow ends at the crowd.
    static Vec3 FindMouth(float facing) {
        const float x = FindCrowd().x - (gushLength.x - 0.35f) * facing;
        return {std::min(x, farthestMouth.x), farthestMouth.y, 0};
    }

    SkillProp& AddPart(const PropLook& look, SkillProp& back, Vec3 fromMouth = {}) {
        SkillProp& part = AddProp(*this, look, back.GetPlace() + fromMouth);
        part.facing = back.facing;
        part.everyFrame = [=, back = Ref<SkillProp>(back)](SkillProp& part) {
            if (back) part.SetPlace(back->GetPlace() + fromMouth);
        };
        return part;
    }

    // Ignores AUTO, which would cut off half of the hits at double speed.
    void EndByAuto() override {}
};

const RegisteredPrefab registered("SkillPukeRainbows", FurnishWith<SkillPukeRainbows>);

}  // namespace
