// Drones fly in one by one. Each fires three shots at random enemies, and leaves.

#include "skills/skill_implementation.h"

namespace {

constexpr int shotsEach = 3;
// Between the places of the falcon and the gunship, and clear of the life bar of a boss next to the soldier.
constexpr Vec3 hoverPlaces[] = {FightPlace(410, 278), FightPlace(428, 268), FightPlace(416, 274)};
constexpr Vec3 entryHeight = FightPlace(0, 220), exitPlace = FightPlace(1000, -120);
constexpr float timeToEnter = 1, timeToExit = 0.5f;
constexpr Vec2 muzzle = {76, 70};

const PropLook droneLook = {.drawing = "drone",
                            .pieces = {{"body"}, {"rotors", 2}},
                            .gait = PropLook::Flying,
                            .order = draw_order::aircraft,
                            .size = 0.8f,
                            .shadow = 1.2f};
const PropLook tracer = {"scout", {{"bullet"}}, PropLook::Pointing};
const SkillEffect flash = {"scout/flash", 2, 0.8f};
const SkillEffect impact = {
    .pictures = "drone/hit", .frames = 4, .size = 1.1f, .sparks = "effects/sparkle", .sparkCount = 3};
const Sound rotors("drone_loop"), shotSound("drone_shot");

class SkillDroneAttack : public ISkillImplementation {
    Routine ExecuteSkillSequence(SkillCast cast) override {
        SkillTimeline time;
        PlayLoop(rotors);
        for (const Vec3 place : hoverPlaces) {
            StartRoutine(DroneBehaviourSequence(place, cast));
            co_await time.Scaled(1);
        }
        co_await time.Scaled(0.6f);  // the last drone is still firing
        StopLoop();
    }

    Routine DroneBehaviourSequence(Vec3 place, SkillCast cast) {
        SkillTimeline time;
        SkillProp& drone = AddProp(*this, droneLook, LeftOfScreen(entryHeight, 1.3f));
        drone.MoveTo(place, BattleSeconds(timeToEnter), Ease::OutSine);
        co_await time.Scaled(timeToEnter);

        for (int shot = 0; shot < shotsEach; ++shot) {
            Shoot(drone, cast);
            co_await time.Scaled(0.2f);
        }
        drone.Leave(exitPlace, BattleSeconds(timeToExit), Ease::InSine);
    }

    void Shoot(SkillProp& drone, const SkillCast& cast) {
        const std::vector<EnemyRef> enemies = FindHittableEnemies();
        const int inRange = std::min(CountEnemiesInRange(), static_cast<int>(enemies.size()));
        if (inRange == 0) return;
        const EnemyRef& target = enemies[RandomInt(0, inRange)];
        const Vec3 from = drone.FindPoint(muzzle), to = CenterOf(target);

        PlayOneShotMiddle(shotSound);
        drone.Recoil(34, BattleSeconds(0.18f));
        ShowEffect(flash, from).angle = (to - from).Flat().Angle();
        SkillProp& bullet = AddProp(*this, tracer, from);
        bullet.tilt = (to - from).Flat().Angle();
        bullet.Leave(to, 0.08f, Ease::Linear);
        ShowEffect(impact, to);
        Damage(target, cast.Roll().DividedBy(shotsEach));
    }
};

const RegisteredPrefab registered("SkillDroneAttack", FurnishWith<SkillDroneAttack>);

}  // namespace
