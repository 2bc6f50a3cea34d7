#include <fmt/format.h>
#include <gtest/gtest.h>

#include "battle/flipbook.h"
#include "battle/units/ally_controller.h"
#include "battle/units/unit_prefabs.h"
#include "battle/weapons/auto_attack_implementation.h"
#include "battle/weapons/beam_weapon_implementation.h"
#include "battle/weapons/railgun_weapon_implementation.h"
#include "battle/weapons/shots.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "engine/clock.h"
#include "engine/content/content.h"
#include "engine/frame.h"
#include "engine/objects/scenes.h"
#include "engine/random.h"
#include "framework/game_speed.h"
#include "visuals/player_aim_ik.h"

namespace {

constexpr float frameSeconds = 1 / 100.0f;
constexpr IdleNumber attack = {100, 0};

// An enemy that only records its hits.
class Target : public BattleUnitController {
public:
    float damage = 0;
    int hits = 0;

    void Wake() override { entityCenterPosition = showParticlesPosition = GetObject(); }
    void TakeDamage(IdleNumber hit, bool) override {
        damage += static_cast<float>(hit.ToDouble());
        ++hits;
    }
    Routine AutoAttack() override { co_return; }
    void DeathBehaviour() override {}
};

class WeaponsTest : public testing::Test {
protected:
    static void SetUpTestSuite() { LoadContent("content"); }

    void SetUp() override {
        SeedRandom(1);
        Create("Speed", nullptr, [](Object& object) { object.Add<TarselTimeScaleManager>(); });
        soldier = Create("Soldier", nullptr, FurnishSoldier).Get<AllyController>();
        avatar = soldier->modularAvatarsList.front();
        avatar.figure->SetActive(true);
        gun = soldier->WeaponBehaviourExecutor.Get();
        gun->playerAnimationExecutor = avatar.animation;
        target = AddTarget();
    }
    void TearDown() override { UnloadEverything(); }

    static Target* AddTarget(float x = 4) {
        return Create("Target", nullptr,
                      [x](Object& object) {
                          object.position = {x, 1, 0};
                          object.Add<Target>();
                      })
            .Get<Target>();
    }
    static std::shared_ptr<StatisticInstance> Chance(float percentage, bool locked = false) {
        auto chance = std::make_shared<StatisticInstance>();
        chance->CurrentValue = {percentage, 0};
        chance->locked = locked;
        return chance;
    }
    void Take(const char* weapon) { gun->ChangeWeapon(Prefab(weapon), *avatar.weaponSpawnPoint); }
    void Strengthen(float attackSpeed, std::shared_ptr<StatisticInstance> twice = nullptr,
                    std::shared_ptr<StatisticInstance> thrice = nullptr) {
        gun->RefreshExecutorValues(avatar.playerAimIK.Get(), {attackSpeed, 0}, attack, {-1, 0}, {150, 0},
                                   twice, thrice, nullptr);
    }
    // Starts to fire the weapon at the target.
    void Fire(const char* weapon) {
        Take(weapon);
        Strengthen(1);
        gun->OnPlayerAttacked.Add(*target, [this] { ++shots; });
        gun->RefreshEnemyTarget(target);
        gun->RestartExecutor(FollowGameSpeed::Yes);
    }
    static void Play(float seconds, float frame = frameSeconds) {
        for (const double end = Now().gameTime + seconds; Now().gameTime < end;) StepFrame(frame);
    }

    AllyController* soldier = nullptr;
    CharacterUnitAvatar avatar;
    WeaponBehaviourExecutor* gun = nullptr;
    Target* target = nullptr;
    int shots = 0;  // since `Fire`
};

TEST_F(WeaponsTest, FireAtTheirOwnPaceAndShareTheSoldiersAttack) {
    struct Case {
        const char* weapon;
        float attackSpeed, gameSpeed;
        float shots, damage;  // per second; damage in multiples of the soldier's attack
    };
    for (const Case& expected : {Case{"pistol", 1, 1, 1.5f, 1},
                                 {"pistol", 2, 1, 3, 2},
                                 {"pistol", 1, 2, 3, 2},
                                 {"shotgun", 1, 1, 1, 1},
                                 {"walking_cane", 1, 1, 1, 1},
                                 {"rifle", 1, 1, 2, 1},
                                 {"smg", 1, 1, 3, 1},
                                 {"smg", 2, 1, 6, 2},
                                 // Attack speed does not change these: they warm up and cool down.
                                 {"flamethrower", 1, 1, 3.7f, 2.5f},
                                 {"flamethrower", 3, 1, 3.7f, 2.5f},
                                 {"laser", 1, 1, 3.7f, 2.5f},
                                 {"laser", 1, 2, 7.4f, 5},
                                 {"minigun", 1, 1, 5.7f, 2.8f},
                                 {"railgun", 1, 1, 2.7f, 3.5f}}) {
        SCOPED_TRACE(std::string(expected.weapon) + " " + std::to_string(expected.attackSpeed) + " x" +
                     std::to_string(expected.gameSpeed));
        Singleton<TarselTimeScaleManager>::get()->SetTarselTimeScale(expected.gameSpeed);
        Take(expected.weapon);
        Strengthen(expected.attackSpeed);
        gun->RestartExecutor(FollowGameSpeed::Yes);
        target = AddTarget();
        gun->RefreshEnemyTarget(target);
        int shots = 0;
        gun->OnPlayerAttacked.Add(*target, [&] { ++shots; });

        constexpr float seconds = 40;
        Play(seconds);
        EXPECT_NEAR(shots / seconds, expected.shots, expected.shots * 0.08f);
        EXPECT_NEAR(target->damage / seconds / 100, expected.damage, expected.damage * 0.08f);
        Destroy(target->GetObject());
    }
}

TEST_F(WeaponsTest, LoseNoShotsAtAnyFrameRateOrGameSpeed) {
    struct Case {
        const char* weapon;
        float shots;  // per second of the fight, at the attack speed of an advanced player
    };
    constexpr float attackSpeed = 3;
    for (const Case& expected : {Case{"hornet", 9},
                                 {"smg", 9},
                                 {"phoenix_rifle", 6},
                                 {"sunbringer", 6},
                                 {"breacher", 6},
                                 {"pistol", 4.5f},
                                 {"rocket_launcher", 3},
                                 {"minigun", 21 / 3.625f},
                                 {"laser", 3.75f},
                                 {"flamethrower", 3.75f},
                                 {"railgun", 30 / 11.0f}}) {
        for (const float gameSpeed : {1, 2}) {
            for (const float frames : {240, 60, 30}) {
                SCOPED_TRACE(fmt::format("{} at {} frames, speed {}", expected.weapon, frames, gameSpeed));
                Singleton<TarselTimeScaleManager>::get()->SetTarselTimeScale(gameSpeed);
                Take(expected.weapon);
                Strengthen(attackSpeed);
                gun->RefreshEnemyTarget(target);
                gun->RestartExecutor(FollowGameSpeed::Yes);
                int shots = 0;
                auto& counter = *AddTarget();
                gun->OnPlayerAttacked.Add(counter, [&] { ++shots; });
                constexpr float seconds = 120;  // of the fight
                Play(seconds / gameSpeed, 1 / frames);
                EXPECT_NEAR(shots / seconds, expected.shots, expected.shots * 0.02f);
                Destroy(counter.GetObject());
            }
        }
    }
}

TEST_F(WeaponsTest, DoNotMakeUpForShotsMissedWhileTheFightWasStopped) {
    auto& stopper = Create("Stopper", nullptr).Add<TarselTimeStopper>();
    for (const char* weapon : {"pistol", "smg", "laser"}) {
        Take(weapon);
        Strengthen(1);
        gun->RefreshEnemyTarget(target);
        gun->RestartExecutor(FollowGameSpeed::Yes);
        Play(1);
        stopper.StopGameMotion();
        Play(20);
        stopper.ResumeGameMotion();
        target->hits = 0;
        Play(1);
        EXPECT_LE(target->hits, 6) << weapon;
    }
}

TEST_F(WeaponsTest, DoubleAndTripleShotsAreOneStrongerHit) {
    const std::tuple<float, bool, float, bool, float> cases[] = {{0, false, 0, false, 1},
                                                                 {100, false, 0, false, 2},
                                                                 {100, false, 100, false, 3},
                                                                 {100, false, 100, true, 2},
                                                                 {100, true, 100, true, 1}};
    for (const auto& [twice, twiceLocked, thrice, thriceLocked, factor] : cases) {
        Take("shotgun");
        Strengthen(1, Chance(twice, twiceLocked), Chance(thrice, thriceLocked));
        target = AddTarget();
        gun->RefreshEnemyTarget(target);
        gun->RestartExecutor(FollowGameSpeed::Yes);
        Play(0.9f);
        EXPECT_EQ(target->hits, 1);
        EXPECT_FLOAT_EQ(target->damage, 100 * factor);
        Destroy(target->GetObject());
        Play(1);
    }
}

TEST_F(WeaponsTest, NoShotLeavesAnythingOnTheField) {
    RegisterScene("Field", [] {});
    LoadScene("Field");
    StepFrame(frameSeconds);
    for (const char* weapon : {"pistol", "rocket_launcher", "hornet", "minigun", "flamethrower", "railgun"}) {
        Take(weapon);
        Strengthen(1);
        const std::size_t before = GetActiveScene()->GetRoots().size();
        gun->RefreshEnemyTarget(target);
        gun->RestartExecutor(FollowGameSpeed::Yes);
        Play(6);
        gun->RefreshEnemyTarget(nullptr);
        Play(2);
        EXPECT_EQ(GetActiveScene()->GetRoots().size(), before) << weapon;
    }
}

// A laser hits twice before it grows hotter, and its target may die in between.
TEST_F(WeaponsTest, NoRayIsLeftInTheAirBehindItsTarget) {
    Fire("laser");
    for (const int hit : {1, 2}) {
        for (int frame = 0; frame < 300 && shots < hit; ++frame) StepFrame(frameSeconds);
        ASSERT_EQ(shots, hit);
        gun->RefreshEnemyTarget(nullptr);
        if (hit == 1) gun->RefreshEnemyTarget(AddTarget());
    }
    Play(1);
    EXPECT_FALSE(FindAll<BeamWeaponImplementation>().front()->lineCenter->GetObject().IsActive());
}

// In Special Ops, he turns to a new target before he fires at it.
TEST_F(WeaponsTest, NoRayIsSeenBeforeTheGunPointsAtItsTarget) {
    avatar.playerAimIK->canShot = false;
    Fire("laser");
    const Object& ray = *FindAll<BeamWeaponImplementation>().front()->beamStart;
    for (int frames = 0; frames < 100; ++frames) {
        StepFrame(frameSeconds);
        ASSERT_FALSE(ray.IsActiveItself());
    }
    avatar.playerAimIK->canShot = true;
    Play(0.2f);
    EXPECT_TRUE(ray.IsActiveItself());
}

TEST_F(WeaponsTest, AFlameStaysAtTheMuzzleOfARunningSoldier) {
    Fire("flamethrower");
    Object& muzzle = *gun->GetCurrentWeapon()->muzzlePointList.front();
    muzzle.angle = 50;  // the gun is still turning to its target
    int seen = 0;
    for (int frames = 0; frames < 100; ++frames) {
        soldier->GetObject().position.x += 0.04f;
        StepFrame(frameSeconds);
        for (const Flipbook* flame : FindAll<Flipbook>()) {
            if (flame->name != "effects/flame_jet") continue;
            ++seen;
            const Vec3 gap = flame->GetObject().GetWorldPosition() - muzzle.GetWorldPosition();
            ASSERT_LT(gap.Length(), 0.3f);
            const Affine barrel = muzzle.ToWorld(), jet = flame->GetObject().ToWorld();
            ASSERT_NEAR((barrel * Vec2{1, 0} - barrel * Vec2{}).Angle(),
                        (jet * Vec2{1, 0} - jet * Vec2{}).Angle(), 1);
        }
    }
    EXPECT_GT(seen, 50);
}

TEST_F(WeaponsTest, BulletsHitOnceAndOnlyTheLiving) {
    auto fire = [&](Target* enemy) {
        auto* bullet = CreateBullet(Prefab("rifle_bullet"), soldier->GetObject());
        bullet->Attack(enemy, attack, false);
        return Ref(bullet);
    };
    const auto first = fire(target);
    target->GetObject().position.x += 1;  // the target walks on, and is hit when the bullet arrives
    Play(0.5f);
    EXPECT_EQ(target->hits, 1);
    EXPECT_FALSE(first);

    Target* other = AddTarget();
    const auto late = fire(other);
    StepFrame(frameSeconds);
    Destroy(other->GetObject());
    Play(0.5f);
    EXPECT_FALSE(late);
    EXPECT_EQ(target->hits, 1) << "nobody else is hit instead";
    EXPECT_FALSE(fire(nullptr)) << "its target died before the shot";

    fire(target);
    target->isInvincible = true;
    Play(0.5f);
    EXPECT_EQ(target->hits, 1);
}

TEST_F(WeaponsTest, AShotThatIsStillChargingIsLostWhenTheSoldierFalls) {
    for (const char* weapon : {"railgun", "laser", "flamethrower", "walking_cane"}) {
        Take(weapon);
        Strengthen(1);
        target = AddTarget();
        gun->RefreshEnemyTarget(target);
        gun->RestartExecutor(FollowGameSpeed::Yes);
        Play(0.05f);
        gun->StopExecutor();
        Play(1.5f);
        EXPECT_EQ(target->hits, 0) << weapon;
    }
}

TEST_F(WeaponsTest, AChargedShotHitsTheNextEnemyIfItsTargetHasDied) {
    Fire("railgun");
    Play(0.05f);
    target->isInvincible = true;  // like a dead enemy
    Target* next = AddTarget();
    gun->RefreshEnemyTarget(next);
    gun->isEnabled = false;  // no further shot
    Play(1);
    EXPECT_EQ(next->hits, 1);
}

TEST_F(WeaponsTest, ARayHurtsTheEnemyShortlyAfterItAppears) {
    Fire("laser");
    for (int frames = 0; frames < 300 && shots == 0; ++frames) StepFrame(frameSeconds);
    EXPECT_EQ(target->hits, 0);
    Play(0.12f);
    EXPECT_EQ(target->hits, 1);
}

TEST_F(WeaponsTest, ALoweredGunDoesNotStartAgainForADeadEnemy) {
    Fire("laser");
    const Object& ray = *FindAll<BeamWeaponImplementation>().front()->beamStart;
    for (int frames = 0; frames < 300 && !ray.IsActiveItself(); ++frames) StepFrame(frameSeconds);
    ASSERT_TRUE(ray.IsActiveItself());
    target->isInvincible = true;  // as the dead are
    gun->StopCurrentWeapon();
    for (int frames = 0; frames < 50; ++frames) {
        StepFrame(frameSeconds);
        ASSERT_FALSE(ray.IsActiveItself());
    }
}

TEST_F(WeaponsTest, RaysFlickerEquallyFastAndFollowTheirMuzzlesAtEveryFrameRate) {
    for (const char* weapon : {"laser", "railgun"}) {
        Take(weapon);
        Strengthen(1);
        gun->RefreshEnemyTarget(target);
        gun->RestartExecutor(FollowGameSpeed::Yes);
        Play(1);
        const auto lasers = FindAll<BeamWeaponImplementation>();
        const Object& start = lasers.empty()
                                  ? *FindAll<RailgunWeaponImplementation>().front()->beamStart.front()
                                  : *lasers.front()->beamStart;
        for (const int frames : {30, 60, 144, 240}) {
            SCOPED_TRACE(fmt::format("{} at {} frames", weapon, frames));
            int shown = 0, flickers = 0, left = 0;
            for (int frame = 0; frame < 20 * frames; ++frame) {
                const int step = lasers.empty() ? 0 : lasers.front()->animStep;
                const Vec3 place = start.GetWorldPosition();
                soldier->GetObject().position.x += 0.001f;
                StepFrame(1.0f / static_cast<float>(frames));
                if (!start.IsActiveItself()) continue;
                ++shown;
                flickers += !lasers.empty() && lasers.front()->animStep != step;
                left += start.GetWorldPosition().x == place.x;
            }
            ASSERT_GT(shown, 0);
            EXPECT_EQ(left, 0);
            if (!lasers.empty()) EXPECT_NEAR(flickers * frames / shown, 25, 2);
        }
    }
}

TEST_F(WeaponsTest, CriticalHitsCarryTheirMultiplier) {
    for (const char* weapon : {"pistol", "smg", "laser"}) {
        float perHit[2];
        for (const bool isCritical : {false, true}) {
            Take(weapon);
            gun->RefreshExecutorValues(avatar.playerAimIK.Get(), {1, 0}, attack,
                                       {isCritical ? 100.0f : -1, 0}, {150, 0}, nullptr, nullptr, nullptr);
            gun->RestartExecutor(FollowGameSpeed::Yes);
            target = AddTarget();
            gun->RefreshEnemyTarget(target);
            Play(4);
            perHit[isCritical] = target->damage / static_cast<float>(target->hits);
            Destroy(target->GetObject());
        }
        EXPECT_NEAR(perHit[1] / perHit[0], 1.5f, 0.01f) << weapon;
    }
}

TEST_F(WeaponsTest, ABulletAtABaseReportsItsDamageWhenItLands) {
    auto& spit = *Create(Prefab("ToxicSpit"), Vec3{}).Get<AutoAttackImplementation>();
    spit.OnLanded.Add(*target, [this](IdleNumber damage) { target->TakeDamage(damage, false); });
    spit.AttackBaseHordeDefense(&target->GetObject(), 2, attack);
    Play(2);
    EXPECT_FLOAT_EQ(target->damage, 100);
    EXPECT_TRUE(FindAll<AutoAttackImplementation>().empty());
}

TEST_F(WeaponsTest, TapsShootAndWaitForTargets) {
    Take("pistol");
    Strengthen(1);
    auto tap = [&] { gun->DoAttackFromTap({0, 2, 0}, Prefab("tap_bullet"), {}, {0.1f, 0}); };
    gun->enemyTargetUnit = target;
    gun->isEnabled = false;  // the gun itself does not fire
    int hits = 0;
    gun->OnPlayerTapHittedEnemy.Add(*target, [&] { ++hits; });
    tap();
    Play(0.5f);
    EXPECT_EQ(hits, 1);
    EXPECT_FLOAT_EQ(target->damage, 10);
    gun->RefreshExecutorValues(avatar.playerAimIK.Get(), {1, 0}, attack, {100, 0}, {150, 0}, nullptr, nullptr,
                               nullptr);
    tap();
    Play(0.5f);
    EXPECT_FLOAT_EQ(target->damage, 10 + 15) << "a critical tap";
    Singleton<TarselTimeScaleManager>::get()->SetTarselTimeScale(2);
    tap();
    Play(0.5f);
    EXPECT_FLOAT_EQ(target->damage, 10 + 15 + 30) << "a critical tap at double speed";

    gun->enemyTargetUnit = nullptr;
    Play(4);
    EXPECT_TRUE(FindAll<AutoAttackImplementation>().empty());
    for (int i = 0; i < 130; ++i) tap();
    EXPECT_EQ(FindAll<AutoAttackImplementation>().size(), 100u);
    Play(12);
    EXPECT_TRUE(FindAll<AutoAttackImplementation>().empty()) << "old bullets of taps disappear";
}

}  // namespace
