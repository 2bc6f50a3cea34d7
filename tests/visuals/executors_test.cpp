#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/content/content.h"
#include "engine/frame.h"
#include "engine/objects/scenes.h"
#include "framework/game_speed.h"
#include "play_on.h"
#include "records/battle/aiming_unit.h"
#include "records/visuals/figure_animations.h"
#include "records/visuals/skins.h"
#include "visuals/enemy_animation_executor.h"
#include "visuals/enemy_default_skin_setter.h"
#include "visuals/enemy_skin_setup_executor.h"
#include "visuals/figure_templates.h"
#include "visuals/force.h"
#include "visuals/player_aim_ik.h"
#include "visuals/player_animation_executor.h"
#include "visuals/player_weapon_dynamic_stabilization.h"
#include "visuals/skin_setup_executor.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::Not;

class ExecutorsTest : public testing::Test {
protected:
    static void SetUpTestSuite() { LoadContent("content"); }

    void SetUp() override {
        soldierObject = &AddSoldierFigure(unit);
        soldier = soldierObject->Get<PlayerAnimationExecutor>();
        figure = &soldierObject->Get<WorldFigure>()->figure;
        soldier->SetSkeleton(*figure, FindAsset<ModularSkinSO>("rook"),
                             FindAsset<ModularCharacterAnimationSO>("soldier"), FollowGameSpeed::Yes);
        StepFrame(0);
    }
    void TearDown() override { UnloadEverything(); }

    std::string Playing(int track = 0) {
        const TrackHandle entry = figure->tracks.GetCurrent(track);
        return entry && entry->animation ? entry->animation->name : "";
    }

    Object& unit = Create("Unit", nullptr);
    Object* soldierObject = nullptr;
    PlayerAnimationExecutor* soldier = nullptr;
    Figure* figure = nullptr;
};

TEST_F(ExecutorsTest, HelmetsDecideWhatTheHeadWears) {
    const auto& worn = soldierObject->Get<SkinSetupExecutor>()->skinsToAdd;
    auto& skin = *soldier->modularSkinSO;
    const auto accessories = skin.HeadAccessories;
    skin.HeadAccessories.back().headAccessoryHelmetOverride = true;

    soldier->ResetTo("Medium", "Off");
    EXPECT_EQ(worn.front(), "Modular/Head/Base/Round");
    EXPECT_THAT(worn, Contains("Modular/Head/Accessories/Helmet"));
    EXPECT_THAT(worn, Contains("Modular/Hands/Gloves_Aim_Medium"));

    soldier->ResetTo("Unarmed", "On");
    EXPECT_THAT(worn, Contains("Modular/Head/Hair/Short_Helmet"));
    EXPECT_THAT(worn, Not(Contains("Modular/Head/Accessories/Helmet")));
    EXPECT_THAT(worn, Contains("Modular/Head/Accessories/Goggles")) << "stays on under a helmet";
    EXPECT_THAT(worn, Contains("Modular/Hands/Gloves"));

    soldier->ResetTo("Medium", "OnFull");
    EXPECT_EQ(worn.front(), "Modular/Torso/Base/Shirt") << "no head is left to see";
    EXPECT_EQ(figure->GetPiece("Head_Base_1"), "");
    skin.HeadAccessories = accessories;
}

TEST_F(ExecutorsTest, EachBodyHasItsOwnBuildAndDoesNotChangeTheNext) {
    struct Build {
        float shoulders, legs, ankle;
    };
    const auto measure = [&](const char* hero) {
        soldier->SetSkeleton(*figure, FindAsset<ModularSkinSO>(hero),
                             FindAsset<ModularCharacterAnimationSO>("soldier"), FollowGameSpeed::Yes);
        soldier->Dress("Medium", "Off");
        figure->ApplyPose();
        const auto bone = [&](const char* name) {
            return figure->GetBone(figure->GetModel().FindBone(name));
        };
        return Build{bone("armB").x0 - bone("armF").x0, bone("hips").y0, bone("footF").y0};
    };
    const Build usual = measure("rook"), strong = measure("bison"), female = measure("ivy");
    EXPECT_GT(strong.shoulders, usual.shoulders * 1.2f);
    EXPECT_LT(female.shoulders, usual.shoulders);
    EXPECT_GT(female.legs, usual.legs * 1.2f);
    for (const Build& build : {strong, female})
        EXPECT_NEAR(build.ankle, usual.ankle, 0.05f) << "the feet do not touch the ground";
    EXPECT_EQ(measure("rook").legs, usual.legs);
}

// Late in the game, an enemy takes 40 hits a second.
TEST_F(ExecutorsTest, SteadyHitsDoNotKeepAFigurePale) {
    soldier->ResetTo("Medium", "Off");
    const auto findColors = [&] {
        DrawList list;
        list.Clear({100, 100});
        Painter painter(list);
        figure->Draw(painter);
        std::vector<Color> colors;
        for (const Quad& quad : list.quads) colors.push_back(quad.color);
        return colors;
    };
    const std::vector<Color> own = findColors();
    int pale = 0;
    for (int hit = 0; hit < 40; ++hit) {
        figure->Flash(0.8f, 0.13f);
        StepFrame(0.025f);
        pale += findColors() != own;
    }
    EXPECT_GT(pale, 10);
    EXPECT_LT(pale, 38);
}

TEST_F(ExecutorsTest, ColoursFollowTheirKeysAndTheLastBindingWins) {
    ModularSkinSO skin;
    skin.colors[FindHumanColor("LipColor")] = Color::Hex(0xFF0000);
    skin.colors[FindHumanColor("BootColor")] = Color::Hex(0x00FF00);
    skin.ModularPiecesColor = {{{"Head_Mouth", "Torso_Base_1"}, "LipColor"},
                               {{"BootFront", "BootBack"}, "LipsColor"},  // a field's name, but not a key
                               {{"Torso_Base_1"}, "BootColor"}};
    auto& setup = *soldierObject->Get<SkinSetupExecutor>();
    setup.SetSkin("Modular/Body/DefaultBody");
    setup.LoadSkinColors(skin);
    EXPECT_EQ(figure->GetSlotColor("Head_Mouth"), Color::Hex(0xFF0000));
    EXPECT_EQ(figure->GetSlotColor("Torso_Base_1"), Color::Hex(0x00FF00));
    EXPECT_EQ(figure->GetSlotColor("BootFront"), Color());
}

TEST_F(ExecutorsTest, ASoldierRunsShootsAndComesToRest) {
    soldier->ResetTo("Light", "Off");
    EXPECT_EQ(Playing(), "ANIM_Light_Idle");
    soldier->Idle(Force::No);
    soldier->Run(Force::No);
    EXPECT_EQ(Playing(), "ANIM_Light_Run");
    soldier->Shoot(1);
    EXPECT_EQ(Playing(), "ANIM_Light_Run") << "he does not shoot while he runs";
    soldier->Idle(Force::No);
    EXPECT_EQ(Playing(), "ANIM_Light_Idle");

    soldier->Shoot(0.2f);
    EXPECT_EQ(Playing(), "ANIM_Light_Shoot_Fast");
    soldier->Shoot(1);
    EXPECT_EQ(Playing(), "ANIM_Light_Shoot");
    StepFrame(0.1f);
    EXPECT_EQ(Playing(), "ANIM_Light_Shoot");
    PlayOn(1, 0.1f);
    EXPECT_EQ(Playing(), "ANIM_Light_Idle") << "the shot is over";

    soldier->RunAiming();
    soldier->RunAimingBackwards();
    EXPECT_EQ(Playing(), "ANIM_Light_Run_Aiming") << "another direction needs a stop first";
    soldier->Death();
    EXPECT_EQ(Playing(), "ANIM_Death");
    PlayOn(2, 0.1f);
    EXPECT_EQ(Playing(), "ANIM_Death");
}

TEST_F(ExecutorsTest, AClassicSoldierShootsWithHisUpperBodyWhileHeRuns) {
    soldier->SetSkeleton(*figure, FindAsset<SkinSO>("recruit"));
    soldier->ResetTo("Medium", "On");
    EXPECT_THAT(soldierObject->Get<SkinSetupExecutor>()->skinsToAdd,
                ElementsAre("Classic/Recruit/Hands/Medium", "Classic/Recruit/Helmet/On"));
    EXPECT_EQ(figure->GetPiece("Head_Accessory_2"), "soldier/helmet");

    soldier->IsRunningShooting = true;
    soldier->Run(Force::No);
    soldier->Shoot(1);
    EXPECT_EQ(Playing(0), "ANIM_Medium_Run");
    EXPECT_EQ(Playing(1), "ANIM_Medium_Shoot_UpperBody");
    PlayOn(0.5, 0.1f);
    soldier->Run(Force::No);
    EXPECT_EQ(Playing(1), "ANIM_Medium_Run") << "the shot is over";
    soldier->Idle(Force::No);
    EXPECT_EQ(Playing(1), "");
}

TEST_F(ExecutorsTest, SpeedFollowsTheGame) {
    auto& speed = Create("Speed", nullptr).Add<TarselTimeScaleManager>();
    speed.SetTarselTimeScale(2);
    soldier->ResetTo("Heavy", "Off");
    EXPECT_EQ(soldier->TrackEntry->timeScale, 2);
    soldier->useTarselTimeScale = false;
    soldier->timeScaleToApply = 1.3f;
    soldier->Run(Force::Yes);
    EXPECT_FLOAT_EQ(soldier->TrackEntry->timeScale, 1.3f);

    for (const auto& [follow, pace] : {std::pair(FollowGameSpeed::Yes, 2), {FollowGameSpeed::No, 1}}) {
        Object& object = AddZombieFigure(unit, "zombie");
        auto& zombie = *object.Get<EnemyAnimationExecutor>();
        zombie.SetSkeleton(object.Get<WorldFigure>()->figure, FindAsset<ModularZombieSkinSO>("shambler_1"),
                           FindAsset<ModularZombieAnimationSO>("shambler"), {}, follow);
        zombie.Run(Force::Yes);
        EXPECT_EQ(zombie.TrackEntry->timeScale, pace);
        speed.SetTarselTimeScale(1);
        zombie.SetAnimSpeed(0.8f, Force::No);
        EXPECT_EQ(zombie.TrackEntry->timeScale, 1) << "a new game speed counts at once, even in mid-step";
        speed.SetTarselTimeScale(2);
    }
}

TEST_F(ExecutorsTest, AZombieInTheSceneryDressesItselfAndLeavesInTime) {
    Object& object = AddZombieFigure(unit, "zombie");
    auto& setter = object.Add<EnemyDefaultSkinSetter>();
    setter.modularSkinSO = FindAsset<ModularZombieSkinSO>("shambler_1");
    setter.hideAfterTime = true;
    setter.timeToHide = 1;
    StepFrame(0.1f);
    StepFrame(0.5f);
    EXPECT_THAT(object.Get<EnemySkinSetupExecutor>()->skinsToAdd,
                Contains(setter.modularSkinSO->Hair.FullName()));
    EXPECT_TRUE(object.IsActive());
    StepFrame(0.6f);
    EXPECT_FALSE(object.IsActive());
}

TEST_F(ExecutorsTest, AZombieWalksTripsBitesAndDies) {
    Object& object = AddZombieFigure(unit, "zombie");
    auto& zombie = *object.Get<EnemyAnimationExecutor>();
    zombie.SetSkeleton(object.Get<WorldFigure>()->figure, FindAsset<ModularZombieSkinSO>("shambler_1"),
                       FindAsset<ModularZombieAnimationSO>("shambler"), {}, FollowGameSpeed::Yes);
    const auto playing = [&] { return zombie.TrackEntry->animation->name; };
    const auto wait = [](float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.1f) StepFrame(0.1f);
    };

    zombie.Run(Force::No, 1);
    EXPECT_EQ(playing(), "ANIM_Z_Walk_2");
    zombie.Run(Force::No, 0);
    EXPECT_EQ(playing(), "ANIM_Z_Walk_2");
    zombie.Stumble();
    zombie.Run(Force::No, 0);
    EXPECT_EQ(playing(), "ANIM_Z_StumblingEvent");
    wait(1.2f);
    zombie.Run(Force::No, 0);
    EXPECT_EQ(playing(), "ANIM_Z_Walk_1");
    zombie.Idle(Force::No, 0);
    EXPECT_EQ(playing(), "ANIM_Z_Idle_1");

    zombie.Attack(0);
    zombie.Idle(Force::No, 0);
    EXPECT_EQ(playing(), "ANIM_Z_Attack_1");
    wait(1.6f);
    zombie.Idle(Force::No, 1);
    EXPECT_EQ(playing(), "ANIM_Z_Idle_2");

    zombie.SetAnimSpeed(0.5f, Force::Yes);
    EXPECT_EQ(zombie.TrackEntry->timeScale, 0.5f);
    zombie.Death(1);
    zombie.Run(Force::Yes);
    zombie.Stumble();
    EXPECT_EQ(playing(), "ANIM_Z_Death_2");
}

TEST_F(ExecutorsTest, TheFallenLieOnTheirShadows) {
    const auto expectShadowBelow = [](Figure& fallen, const std::string& who) {
        PlayOn(2, 0.1f);
        fallen.ApplyPose();
        const FigureModel& model = fallen.GetModel();
        const auto place = [&](int bone) { return fallen.GetBone(bone).x0; };
        const auto [left, right] =
            std::minmax({place(model.FindBone("head")), place(model.FindBone("hips"))});
        const float shadow = place(model.slots[model.FindSlot("Shadow")].bone);
        EXPECT_TRUE(left < shadow && shadow < right) << who << " " << shadow;
    };
    for (const char* hero : {"rook", "bison", "ivy"}) {
        soldier->SetSkeleton(*figure, FindAsset<ModularSkinSO>(hero),
                             FindAsset<ModularCharacterAnimationSO>("soldier"), FollowGameSpeed::Yes);
        soldier->Dress("Medium", "Off");
        soldier->Death();
        expectShadowBelow(*figure, hero);
    }
    Figure& zombie = AddZombieFigure(unit, "zombie").Get<WorldFigure>()->figure;
    for (const char* death : {"ANIM_Z_Death_1", "ANIM_Z_Death_2"}) {
        zombie.tracks.Set(0, death, Play::Once);
        expectShadowBelow(zombie, death);
    }
}

// --- Aiming ---

struct Shooter : Component, AimingUnit {
    Ref<Object> target;
    const Object* GetCharacterObject() const override { return &GetObject(); }
    const Object* GetTargetCenter() const override { return target.Get(); }
    const AnimationConstraintSO* GetAnimationConstraint() const override {
        return FindAsset<AnimationConstraintSO>("soldier");
    }
};

class AimingTest : public ExecutorsTest {
protected:
    void SetUp() override {
        shooter = &unit.Add<Shooter>();
        ExecutorsTest::SetUp();
        soldier->ResetTo("Medium", "Off");
        aim = soldierObject->Get<PlayerAimIK>();
        aim->SetCurrentWeaponAnimation(FindAsset<WeaponAnimationSO>("Medium"));
        shooter->target = Create("Target", nullptr);
    }
    // The direction in which the weapon points, in the world.
    Vec2 BarrelDirection() {
        const Affine gun = soldierObject->ToWorld() * figure->GetBone(figure->GetModel().FindBone("gun"));
        return {gun.xx, gun.yx};
    }

    Shooter* shooter = nullptr;
    PlayerAimIK* aim = nullptr;
};

TEST_F(AimingTest, TheBarrelPointsAtTheTargetEvenWhenMirrored) {
    const std::pair<Vec2, float> cases[] = {
        {{6, 1}, 1}, {{5, 6}, 1}, {{5, -4}, 1}, {{-6, 1}, -1}, {{-5, 5}, -1}};
    for (const auto& [target, side] : cases) {
        unit.scale.x = side;
        shooter->target->position = {target.x, target.y, 0};
        PlayOn(0.5, 0.1f);
        const Affine gun = soldierObject->ToWorld() * figure->GetBone(figure->GetModel().FindBone("gun"));
        const Vec2 way = target - Vec2{gun.x0, gun.y0}, barrel = BarrelDirection();
        const float turned = (way.x * barrel.y - way.y * barrel.x) / way.Length() / barrel.Length();
        EXPECT_NEAR(turned, 0, 0.12f) << target.x << " " << target.y;
        EXPECT_GT(way.x * barrel.x + way.y * barrel.y, 0);
    }
}

TEST_F(AimingTest, BodyAndWeaponBendWithinTheLimitsOfTheirClass) {
    const auto& limits = aim->currentAnimationConstraintSO->Medium;
    const auto torso = [&] { return figure->FindMix("TorsoRotation-Constraint")->angle * 100; };
    const std::pair<Vec2, float> cases[] = {{{9, 0.5f}, aim->currentAnimationConstraintSO->TorsoRotation},
                                            {{4, 8}, limits.UpTorsoRotation},
                                            {{4, -8}, limits.DownTorsoRotation}};
    for (const auto& [target, expected] : cases) {
        shooter->target->position = {target.x, target.y, 0};
        StepFrame(0.1f);
        EXPECT_NEAR(torso(), expected, 0.01f) << target.x << " " << target.y;
    }
    aim->SetCurrentWeaponAnimation(FindAsset<WeaponAnimationSO>("Dual"));
    StepFrame(0.1f);
    EXPECT_EQ(torso(), 0) << "a class without limits does not bend";
}

TEST_F(AimingTest, AGlidingAimHoldsFireUntilItArrives) {
    aim->ForceAimingMovement();
    shooter->target->position = {30, 1, 0};
    StepFrame(0.01f);
    EXPECT_FALSE(aim->canShot);
    PlayOn(1.2);
    EXPECT_TRUE(aim->canShot);
}

TEST_F(AimingTest, HandsStayOnTheWeapon) {
    Object& weapon = Create("Rifle", soldierObject->FindChild("Weapon"));
    const WeaponPoints points = FurnishWeapon(weapon, *FindAsset<WeaponDrawingSO>("rifle"));
    auto& hands = *soldierObject->Get<PlayerWeaponDynamicStabilization>();
    hands.SetCurrentWeapon(&points.supportHand, nullptr);
    hands.SetCurrentWeapon(&points.supportHand, nullptr);
    soldier->Shoot(1);
    for (float height : {1.f, 6.f, -3.f}) {
        shooter->target->position = {6, height, 0};
        StepFrame(0.05f);
        figure->PlaceHands();
        const Affine& hand = figure->GetBone(figure->GetModel().FindBone("handB"));
        const Vec2 held = soldierObject->ToWorld() * Vec2{hand.x0, hand.y0};
        EXPECT_LT((held - points.supportHand.GetWorldPosition().Flat()).Length(), 0.01f) << height;
    }
}

}  // namespace
