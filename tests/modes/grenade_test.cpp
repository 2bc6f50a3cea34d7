#include <gtest/gtest.h>

#include "engine/clock.h"
#include "engine/drawing/camera.h"
#include "engine/interface/touch.h"
#include "engine/objects/scenes.h"
#include "modes/grenade/parabolic_defense_manager.h"
#include "modes/grenade/parabolic_scenery.h"
#include "play_on.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "the_player.h"

namespace {

using Phase = ParabolicDefenseManager::Phase;

TEST(Grenade, ShowsAngleAndPowerInWholeNumbers) {
    EXPECT_EQ(DragAndShoot::GetPower({4.5f, 0}), 59);
    EXPECT_EQ(DragAndShoot::GetPower({0, 7}), 100);
    EXPECT_EQ(DragAndShoot::GetAngle({3, 1}), 19);
    EXPECT_EQ(DragAndShoot::GetAngle({-3, -1}), 199);
}

class GrenadeTest : public testing::Test {
protected:
    void SetUp() override {
        LoadContent("content");
        BeginNewPlayer();
        BuildParabolicScenery();
        defense = &Create("Defense", nullptr).Add<ParabolicDefenseManager>();
        StepFrame(0);
    }
    void TearDown() override { UnloadEverything(); }

    ParabolicLevelController& Enter(int level) {
        defense->SetLevel(level);
        PlayOn(5);
        return *defense->currentParabolicLevelController;
    }
    DragAndShoot& Lob(Vec2 drag) {
        DragAndShoot& grenade = *defense->currentGrenade;
        grenade.OnGrenadeShot.Raise(grenade.modelRef);
        grenade.Launch(drag * DragAndShoot::powerShot);
        return grenade;
    }

    ParabolicDefenseManager* defense = nullptr;
};

TEST_F(GrenadeTest, ItBurstsWhereItsDotsEnd) {
    for (const Vec2 drag : {Vec2{4, 1}, Vec2{3, 5}, Vec2{2, 6.5f}, Vec2{5, 4.5f}, Vec2{-5, 1}}) {
        Enter(4);
        const DragAndShoot::Flight flight = defense->currentGrenade->Trace(drag);
        const DragAndShoot& grenade = Lob(drag);
        while (!grenade.endThrow) StepFrame(1 / 30.0f);
        EXPECT_LT((grenade.GetObject().position.Flat() - flight.points.back()).Length(), 0.6f);
    }
}

TEST_F(GrenadeTest, EachLevelHasMoreLifeToTakeThanTheOneBefore) {
    double before = 0;
    for (int level = 1; level <= std::ssize(AllAssets<ParabolicLevelSO>()); ++level) {
        double life = 0;
        for (const auto* zombie : Enter(level).ListLivingZombies()) life += zombie->healthValue.ToDouble();
        EXPECT_GT(life, before) << "level " << level;
        before = life;
    }
}

TEST_F(GrenadeTest, BarrelsGoOffOneAfterTheOther) {
    const std::vector<ParabolicBarrel*>& barrels = Enter(5).BarrelsList;
    barrels[0]->DoCollisionEffect();
    for (std::size_t next = 1; next < barrels.size(); ++next) {
        PlayOn(0.2);
        EXPECT_FALSE(barrels[next]->exploded);
        PlayOn(0.06);
        EXPECT_TRUE(barrels[next]->exploded);
    }
}

TEST_F(GrenadeTest, HarmFallsOffToNothingAtTheRadius) {
    const EnemyControllerParabolic& zombie = *Enter(10).EnemyControllerParabolicList[0];
    EXPECT_NEAR(zombie.healthValue.ToDouble(), 2 * zombie.kind.healthMaxValue.ToDouble(), 0.01);
    const Vec2 place = zombie.GetObject().position.Flat();
    EXPECT_NEAR((ParabolicBlast{place + Vec2{3, 0}, 10, Big(100)}.GetDamageTo(zombie).ToDouble()), 70, 0.01);
    EXPECT_FALSE((ParabolicBlast{place + Vec2{10, 0}, 10, Big(100)}.Reaches(zombie)));
}

TEST_F(GrenadeTest, ANukeIsTakenOnlyWhereTheLevelHasOne) {
    ParabolicGrenadeSO* nuke = GetParabolicSettings().nukeGrenade;
    for (const auto& [level, hasOne] : {std::pair(1, false), {9, true}}) {
        Enter(level);
        defense->SelectGrenade(*nuke);
        EXPECT_EQ(&defense->currentGrenade->modelRef == nuke, hasOne) << level;
    }
}

TEST_F(GrenadeTest, ALevelIsLostOnlyWhenBothSoldiersHaveFallen) {
    for (const auto& [fallen, phase] : {std::pair(1, Phase::ZombiesTurn), {2, Phase::Lost}}) {
        Enter(1);
        Lob({-5, 1});
        for (int soldier = 0; soldier < fallen; ++soldier)
            defense->CharacterControllerParabolicList[soldier]->TakeDamage(Big(1e6));
        while (defense->GetPhase() == Phase::Thrown) StepFrame(0.05f);
        EXPECT_EQ(defense->GetPhase(), phase) << fallen;
    }
}

TEST_F(GrenadeTest, ASecondFingerDoesNotGrabAFlyingGrenade) {
    Enter(1);
    const Vec2 held = FindOnScreen(defense->currentGrenade->GetObject().GetWorldPosition()).Flat();
    const Vec2 pulled = held + Vec2{-150, 50};
    SendTouch(1, TouchPhase::Down, held);
    StepFrame(0.01f);
    SendTouch(1, TouchPhase::Moved, pulled);
    StepFrame(0.01f);
    SendTouch(1, TouchPhase::Up, pulled);
    SendTouch(2, TouchPhase::Down, held);
    StepFrame(0.01f);
    EXPECT_EQ(defense->GetPhase(), Phase::Thrown);
    SendTouch(2, TouchPhase::Up, held);
    StepFrame(0.01f);
}

TEST_F(GrenadeTest, AZombieShotThatHitsNothingEndsItsTurnAllTheSame) {
    Enter(1);
    Lob({-5, 1});
    while (defense->GetPhase() != Phase::ZombiesTurn) StepFrame(0.05f);
    for (Collider* collider : FindAll<Collider>()) collider->layer = 0;
    PlayOn(8.5);
    EXPECT_EQ(defense->GetPhase(), Phase::ZombiesTurn);
    PlayOn(0.5);
    EXPECT_EQ(defense->GetPhase(), Phase::Holding);
}

}  // namespace
