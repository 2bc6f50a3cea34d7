#include <fmt/format.h>
#include <gmock/gmock.h>

#include "battle/flipbook.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/particle_system.h"
#include "engine/sound/audio_channel.h"
#include "platform/log.h"
#include "platform/preferences.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "skill_field.h"
#include "skills/unique_skills_implementation_manager.h"
#include "stats/skill_damage.h"
#include "widgets/camera_shake_manager.h"

namespace {

// What a skill does to three targets, worked out by hand from its timeline.
struct Show {
    const char* card;
    std::size_t hits;
    double total;  // as a multiple of the card's damage
    struct Span {
        double first, last;  // seconds from the start to these hits
    } normal, fast = {normal.first / 2, normal.last / 2};
    double flight = 0;    // how many seconds a bullet's flight may add
    double survives = 0;  // how many seconds after a reset it may still hit
    enum Victims { All, First, Any } victims = All;
};
const Show shows[] = {
    {.card = "skill_grenades", .hits = 9, .total = 9, .normal = {0.308, 1.108}, .survives = 0.5},
    {.card = "skill_molotov", .hits = 6, .total = 6, .normal = {0.273, 0.873}, .survives = 0.5},
    {"skill_acid", 18, 18, {1.75, 4.25}},
    {"skill_charger", 3, 3, {1.4, 1.4}},
    {"skill_medals", 15, 15, {1, 3}},
    {"skill_bomb", 3, 3, {2.05, 2.05}},
    {"skill_troops", 18, 3, {0.5, 2.5}},
    {"skill_barrage", 24, 24, {0.5, 1.445}},
    {"skill_tank", 3, 3, {1.4, 1.4}},
    {"skill_scout", 18, 18, {1.25, 4.31}, {0.625, 2.155}, 0.18, 0.2, Show::First},
    {"skill_sniper", 3, 3, {0.8, 1.05}, {0.4, 0.65}, 0.15, 1},
    {.card = "skill_drones", .hits = 9, .total = 3, .normal = {1, 3.4}, .victims = Show::Any},
    {.card = "skill_robocat", .hits = 3, .total = 3, .normal = {1.33, 1.99}, .victims = Show::Any},
    {"skill_napalm", 12, 12, {2.95, 5.95}, {1.85, 3.35}},
    {"skill_phosphor", 75, 3, {1.55, 8.51}},
    {"skill_gunship", 9, 3, {3, 5}},
    {.card = "skill_lasertank",
     .hits = 12,
     .total = 19.2 + 4 * 4,
     .normal = {1.25, 4.55},
     .victims = Show::First},
    {"skill_pulse", 5, 5, {1.25, 4.05}, {0.625, 2.025}, 0.35, 0.4, Show::First},
    {"skill_omega", 18, 3, {0.75, 2.75}},
    {"skill_falcon", 9, 9, {2.75, 9.15}, {2, 5.2}, 0, 0, Show::First},
    {"skill_drill", 3, 3, {1.4, 1.4}},
    {"skill_prism", 24, 24, {0.85, 1.76}, {0.675, 1.585}, 0, 0.55},
    {"skill_rainbow", 24, 24, {0.5, 3.3}, {0.5, 3.3}},
};

constexpr double tolerance = 0.045;  // seconds: less than three frames
constexpr double longestExit = 4.5;  // seconds until everything that a skill left behind is gone

class Behaviours : public SkillField {
protected:
    void SetUp() override {
        SkillField::SetUp();
        errors = CountLoggedErrors();
        atRest = CountThings();
    }

    static std::size_t CountThings() {
        const auto loops = std::ranges::count_if(FindAll<AudioChannel>(), [](const AudioChannel* channel) {
            return channel->GetObject().Get<ISkillImplementation>() && channel->IsPlaying();
        });
        return FindAll<SkillProp>().size() + FindAll<Flipbook>().size() + FindAll<ParticleSystem>().size() +
               loops;
    }

    void ExpectNothingLeft() {
        EXPECT_EQ(CountThings(), atRest);
        EXPECT_EQ(CountLoggedErrors(), errors);
    }

    // Adds three targets, and waits until the soldier has stopped in front of them.
    void StandBeforeTargets() {
        AddThreeTargets();
        Play(3);
        ASSERT_NEAR(FindSoldierChest().x, soldierPlace.x, 0.01);
    }

    std::size_t atRest = 0;
    int errors = 0;
};

TEST_F(Behaviours, EveryCardIsInTheTable) {
    EXPECT_EQ(GetPlayerData()->skillPlayerConfiguration.instances.size(), std::size(shows));
}

// The skills run on AUTO, which resets a skill when its execution ends. This must not cut off any hit. The
// targets survive each skill, so the laser meets the same enemy as before, but has to start weak again.
TEST_F(Behaviours, HitAsTheirTimelinesSayAtBothSpeeds) {
    StandBeforeTargets();
    for (const Show& show : shows) {
        for (const float speed : {1.0f, 2.0f}) {
            SCOPED_TRACE(fmt::format("{} at speed {}", show.card, speed));
            SetSpeed(speed);
            hits.clear();
            const auto skill = Equip(show.card);
            Bar().SetAutoMode(true);
            while (!skill->IsExecuting()) Play(step);
            const double start = Now().gameTime;
            Bar().SetAutoMode(false);
            while (skill->IsExecuting()) Play(step);
            Play(longestExit);

            ASSERT_EQ(hits.size(), show.hits);
            const auto onFirst = std::ranges::count(hits, 1, &Taken::x);
            if (show.victims == Show::First) EXPECT_EQ(onFirst, show.hits);
            if (show.victims == Show::All) EXPECT_EQ(onFirst, show.hits / 3);
            double total = 0;
            for (const Taken& hit : hits) total += hit.damage;
            const double damage = GetAttack() * skill->GetModel()->attackPercentage.ToDouble() / 100;
            EXPECT_NEAR(total / damage, show.total, 0.01);
            const auto [first, last] = speed == 1 ? show.normal : show.fast;
            EXPECT_NEAR(hits.front().time - start, first + show.flight / 2, tolerance + show.flight / 2);
            EXPECT_NEAR(hits.back().time - start, last + show.flight / 2, tolerance + show.flight / 2);
            ExpectNothingLeft();
        }
    }
}

// The damage per second that a card promises is what one enemy takes from one use of the skill, spread over
// its execution and cooldown.
TEST_F(Behaviours, DealTheDamageASecondOfTheirRarity) {
    const double percentASecond[] = {7.5, 9.17, 11.25, 13.75, 16.67, 20};
    AddTarget(1);
    for (const Show& show : shows) {
        SCOPED_TRACE(show.card);
        const auto skill = FindSkill(show.card);
        const SkillSO& model = *skill->GetModel();
        const double promised = CalculateDPS(*skill).ToDouble();
        EXPECT_NEAR(promised / GetAttack() * 100 / percentASecond[skill->Tier() - 1], 1, 0.005);

        hits.clear();
        Bar().Fire(skill);
        Play(show.normal.last + longestExit);
        double taken = 0;
        for (const Taken& hit : hits) taken += hit.damage;
        const double period = model.cooldown + model.OneRepetitionDuration * model.repetitions;
        EXPECT_NEAR(taken / period / promised, 1, 0.005);
    }
}

// Between the soldier and a boss who has reached him, there is no room where these skills could be seen.
TEST_F(Behaviours, AppearBehindAnEnemyWhoHasReachedTheSoldier) {
    for (const char* card : {"skill_tank", "skill_scout", "skill_lasertank", "skill_pulse", "skill_gunship",
                             "skill_robocat", "skill_rainbow"}) {
        for (const float enemy : {0.8f, 4.5f}) {
            SCOPED_TRACE(fmt::format("{}, enemy at {}", card, enemy));
            AddTarget(enemy);
            Bar().Fire(FindSkill(card));
            Play(1.2);
            const float place = FindAll<SkillProp>().front()->GetPlace().x;
            EXPECT_EQ(place > enemy, enemy < 1) << "stands at " << place;
            Play(longestExit + 5);
            RemoveFirstTarget();
        }
    }
}

TEST_F(Behaviours, DronesHoverBesideTheGunship) {
    for (const float enemy : {0.8f, 4.5f}) {
        AddTarget(enemy);
        for (const char* card : {"skill_drones", "skill_gunship"}) Bar().Fire(FindSkill(card));
        Play(1.5);
        const std::vector<SkillProp*> props = FindAll<SkillProp>();
        const Vec3 apart = props[1]->GetPlace() - props[0]->GetPlace();
        EXPECT_GT(apart.x, 2) << "enemy at " << enemy;
        Play(longestExit + 5);
        RemoveFirstTarget();
    }
}

// The blast is drawn at the enemy, even if he has only just come near enough to be hurt.
TEST_F(Behaviours, ExplodeAtTheEnemyWhomTheyHurt) {
    const float enemy = hittableLine - 0.1f;
    AddTarget(enemy);
    afterHit = [enemy] {
        const auto blasts = FindAll<Flipbook>();
        ASSERT_FALSE(blasts.empty());
        EXPECT_NEAR(blasts.front()->GetObject().GetWorldPosition().x, enemy, 0.2);
    };
    for (const char* card : {"skill_napalm", "skill_grenades", "skill_molotov"}) {
        SCOPED_TRACE(card);
        hits.clear();
        Bar().Fire(FindSkill(card));
        Play(longestExit + 5);
        EXPECT_FALSE(hits.empty());
    }
}

TEST_F(Behaviours, TidyUpByThemselvesWithNoEnemyOrWithEnemiesDying) {
    for (const Show& show : shows) {
        for (const double lifetime : {0.0, 0.2, 0.7, 1.6}) {  // seconds between deaths; 0: no enemies
            SCOPED_TRACE(fmt::format("{}, a death every {} s", show.card, lifetime));
            if (lifetime > 0) AddThreeTargets();
            Bar().Fire(FindSkill(show.card));
            for (int i = 0; i < 3; ++i) {
                Play(lifetime);
                RemoveFirstTarget();
            }
            Play(show.normal.last + longestExit);
            ExpectNothingLeft();
        }
    }
}

TEST_F(Behaviours, EndAtAResetWheneverItComes) {
    StandBeforeTargets();
    for (const Show& show : shows) {
        for (double moment = 0; moment < show.normal.last + 1; moment += 0.37) {
            SCOPED_TRACE(fmt::format("{} reset after {} s", show.card, moment));
            Bar().Fire(FindSkill(show.card));
            Play(moment);
            OnSkillsReset().Raise(Cooldowns::Reset);
            Play(show.survives);
            hits.clear();
            Play(longestExit);
            EXPECT_TRUE(hits.empty());
            ExpectNothingLeft();
        }
    }
}

// This happens on the developers' skill range, where a press fires a skill even if it is still running.
TEST_F(Behaviours, PlayTwiceAtOnceAndTidyUp) {
    AddThreeTargets();
    for (const Show& show : shows) {
        for (double pause = 0.1; pause < show.normal.last + 1; pause += 0.6) {
            SCOPED_TRACE(fmt::format("{} again after {} s", show.card, pause));
            Bar().Fire(FindSkill(show.card));
            Play(pause);
            Bar().Fire(FindSkill(show.card));
            Play(show.normal.last + longestExit);
            ExpectNothingLeft();
        }
    }
}

// This happens when a skill kills the boss.
TEST_F(Behaviours, EndAtAResetThatTheirOwnHitCauses) {
    for (const Show& show : shows) {
        SCOPED_TRACE(show.card);
        AddThreeTargets();
        afterHit = [this] {
            for (int i = 0; i < 3; ++i) RemoveFirstTarget();
            OnSkillsReset().Raise(Cooldowns::Reset);
        };
        hits.clear();
        Bar().Fire(FindSkill(show.card));
        Play(show.normal.first + 0.5 + longestExit);
        EXPECT_EQ(hits.size(), 1u);
        ExpectNothingLeft();
    }
}

TEST_F(Behaviours, OnlyPlanesAndNapalmShakeTheScreen) {
    preferences::SetInt(FindAsset<SettingsPlayerSO>("settings")->cameraShakeKey, 1);
    Create("Shaker", nullptr).Add<CameraShakeManager>();
    AddThreeTargets();
    const Object& eye = Singleton<Camera>::get()->GetObject();
    const Vec3 rest = eye.position;
    std::vector<std::string> shaking;
    for (const Show& show : shows) {
        Bar().Fire(FindSkill(show.card));
        bool shakes = false;
        for (double time = 0; time < show.normal.last + longestExit; time += step) {
            Play(step);
            shakes |= eye.position != rest;
        }
        if (shakes) shaking.emplace_back(show.card);
    }
    EXPECT_THAT(shaking, testing::ElementsAre("skill_acid", "skill_bomb", "skill_napalm", "skill_phosphor"));
}

TEST_F(Behaviours, TheLaserStartsWeakAgainOnTheNextEnemy) {
    AddThreeTargets();
    afterHit = [this] {
        if (hits.size() == 3) RemoveFirstTarget();
    };
    Bar().Fire(FindSkill("skill_lasertank"));
    Play(3);
    const double expected[] = {1, 1.4, 1.8, 1, 1.4};
    for (std::size_t i = 0; i < std::size(expected); ++i) {
        EXPECT_NEAR(hits.at(i).damage / hits[0].damage, expected[i], 0.001) << i;
    }
}

TEST_F(Behaviours, ACriticalChanceOfAThousandPercentIsCertain) {
    const SkillHit hit = Criticals{.critChance = Big(1000), .critDmg = Big(250)}.Roll(Big(10));
    EXPECT_TRUE(hit.isCritical);
    EXPECT_NEAR(hit.damage.ToDouble(), 25, 0.001);
    EXPECT_FALSE((Criticals{.critDmg = Big(250)}.Roll(Big(10)).isCritical));

    AddTarget(1);
    GetPlayerData()->GetStatistic(FindAsset<StatisticSO>("critical_chance"))->CurrentValue = Big(1000);
    Bar().Fire(FindSkill("skill_tank"));
    Play(2);
    ASSERT_EQ(hits.size(), 1u);
    EXPECT_TRUE(hits[0].isCritical) << "the soldier's chance counts";
}

TEST_F(Behaviours, TheHerosOwnSkillHitsEnemiesNearItsClocksAndRepeats) {
    AddThreeTargets();
    GetPlayerData()->currentPlayerCharacter->SetModel(FindAsset<CharacterUnitSO>("frost"));
    Play(14);
    EXPECT_EQ(hits.size(), 10u) << "the skill starts with the fight";

    hits.clear();
    Singleton<UniqueSkillsImplementationManager>::get()->ResetUniqueSkills();
    const double start = Now().gameTime;
    Play(17);

    // Five clocks hit the nearest target and its neighbour, and so does the first of the next five.
    ASSERT_EQ(hits.size(), 12u);
    for (const Taken& hit : hits) {
        EXPECT_LT(hit.x, 5);
        EXPECT_NEAR(hit.damage / GetAttack(), 1, 0.001);
    }
    EXPECT_NEAR(hits.front().time - start, 4.273, tolerance);
    EXPECT_NEAR(hits.back().time - hits.front().time, 12.5, tolerance);
}

}  // namespace
