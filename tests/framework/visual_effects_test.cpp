#include "framework/unused/visual_effects.h"

#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/objects/scenes.h"
#include "platform/log.h"

namespace {

class VisualEffectsTest : public testing::Test {
protected:
    void TearDown() override { UnloadEverything(); }
    static void Pass(int frames) {
        for (int i = 0; i < frames; ++i) StepFrame(0.02f);
    }
};

TEST_F(VisualEffectsTest, CopiesArePlayedInTurnAndReplacedWhenTheyDied) {
    const RegisteredPrefab sparksPrefab("sparks",
                                        [](Object& object) { object.Add<ParticleSystem>().burst = 3; });
    VisualEffectAssetSO sparks, unlisted;
    sparks.prefab = Prefab("sparks");
    VisualEffectsListSO list;
    list.effectsList = {&sparks};
    FXManager& effects = Create("effects", nullptr).Add<FXManager>();
    effects.gameplayVisualEffects = &list;

    Pass(3);
    EXPECT_EQ(effects.SpawnEffect(&sparks, {}), nullptr);
    Pass(5);
    Object& enemy = Create("enemy", nullptr);
    ParticleSystem* played = effects.SpawnEffect(&sparks, {1, 2, 0}, &enemy);
    ASSERT_NE(played, nullptr);
    EXPECT_EQ(effects.SpawnEffect(&sparks, {5, 5, 0}), played);  // none is free, so it returns the last one
    EXPECT_FALSE(played->IsActive());
    Pass(2);
    EXPECT_TRUE(played->IsPlaying());
    EXPECT_EQ(played->CountParticles(), 3u);
    EXPECT_EQ(played->GetObject().GetWorldPosition(), (Vec3{1, 2, 0}));

    Destroy(enemy);
    EXPECT_FALSE(played->IsAlive());
    ParticleSystem* next = effects.SpawnEffect(&sparks, {});
    ASSERT_NE(next, nullptr);
    Pass(2);
    EXPECT_TRUE(next->IsPlaying());

    const int errors = CountLoggedErrors();
    effects.SpawnEffect(nullptr, {});
    effects.SpawnEffect(&unlisted, {});
    EXPECT_EQ(CountLoggedErrors(), errors + 2);
}

TEST_F(VisualEffectsTest, APoolStartsOverAfterItsLastEffect) {
    FXPool pool;
    EXPECT_EQ(pool.PlayEffectOn({}), nullptr);
    for (int i = 0; i < 3; ++i) pool.particles.push_back(Create("drop", nullptr).Add<ParticleSystem>());
    ParticleSystem* first = pool.PlayEffectOn({1, 0, 0}, {1, 0});
    EXPECT_FLOAT_EQ(first->GetObject().angle, -90);
    pool.PlayEffectOn({});
    pool.PlayEffectOn({});
    EXPECT_EQ(pool.PlayEffectOn({2, 0, 0}), first);
    EXPECT_EQ(first->GetObject().position.x, 2);
}

}  // namespace
