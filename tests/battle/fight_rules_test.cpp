// Tests what zombies pay and what hits do, with the shipped content. The soldier does not fire.

#include <gtest/gtest.h>

#include <cmath>

#include "battle/battlefield.h"
#include "battle/fight_scene.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/companions_manager.h"
#include "battle/units/enemy_controller.h"
#include "battle/units/player_battle_manager.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "engine/objects/scenes.h"
#include "engine/random.h"
#include "framework/game_speed.h"
#include "play_on.h"
#include "player/resources_manager.h"
#include "records/player/player.h"
#include "records/player/player_unit.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "records/upgrades/perks.h"
#include "records/visuals/figure_animations.h"
#include "stats/companion_damage.h"
#include "stats/owned_effects_manager.h"
#include "stats/stat_sources.h"
#include "the_player.h"
#include "visuals/enemy_animation_executor.h"

namespace {

struct FightRules : testing::Test {
    void SetUp() override {
        LoadContent("content");
        SeedRandom(1);
        Create("Managers", nullptr, [](Object& managers) {
            managers.Add<OwnedEffectsManager>();
            AddFightManagers(managers);
        });
        Position().currentStage = 3;
        CreateTogether(BuildBattlefield);
        PlayOn(0.2);
        Soldier().WeaponBehaviourExecutor->isEnabled = false;
    }
    void TearDown() override { UnloadEverything(); }

    static GlobalLevelProgression& Position() { return GetPlayerData()->globalLevelProgression; }
    static AllyController& Soldier() { return *PlayerBattleManager::GetSoldier(); }
    static const StatSourcesSO& Sources() { return Shared<StatSourcesSO>(); }
    static double Life(const BattleUnitController& unit) {
        return unit.healthInstance.CurrentValue.ToDouble();
    }

    enum Kind { Zombie, Boss };
    static BattleUnitController& Spawn(Kind kind) {
        auto& spawner = *Singleton<SpawnManager>::get();
        spawner.CleanTracks();
        kind == Boss ? spawner.CallSpawnBoss() : spawner.CallSpawnEnemies(Position(), 0);
        PlayOn(0.1);
        return *spawner.currentSpawnedEnemies.at(0);
    }
};

TEST_F(FightRules, EveryKillPaysTheStagesGoldAndTheBonusOnce) {
    const GlobalLevelDifficultySO& difficulty = *Position().currentLevelDifficulty;
    const double gold =
        (difficulty.bossGoldAmounts[Position().GetTableRow()] * difficulty.bossGoldMultiplierDifficulty)
            .ToDouble();
    Raise(Sources().goldEarningStatistic, 200);
    for (const Kind kind : {Zombie, Boss}) {
        GetWallet().ClearResources();
        BattleUnitController& enemy = Spawn(kind);
        for (int hit = 0; hit < 2; ++hit) enemy.TakeDamage(Big(1e9), false);
        EXPECT_NEAR(GetOwned(kinds::gold).amountIdleNumber.ToDouble() / gold, 3, 0.01) << kind;
    }
}

TEST_F(FightRules, BossesAndZombiesAreHurtByDifferentBonuses) {
    Raise(Sources().enemyBossDamageStatistic, 50);
    GetPlayerData()->GetStatistic(Sources().enemyNormalDamageStatistic)->CurrentValue = Big(200);
    for (const auto& [kind, factor] : {std::pair(Zombie, 2.0), {Boss, 1.5}}) {
        BattleUnitController& enemy = Spawn(kind);
        const double life = Life(enemy);
        enemy.TakeDamage(Big(life / 10), false);
        EXPECT_NEAR(Life(enemy) / life, 1 - factor / 10, 0.001) << kind;
    }
}

TEST_F(FightRules, CompanionsStrikeFasterWithTheirPaceAndHarderWithTheSoldiersCriticalHits) {
    auto& companions = GetPlayerData()->companionPlayerConfiguration;
    companions.FillSlot(*companions.slots[0], companions.instances[0]);
    BuildCompanions();
    BattleUnitController& boss = Spawn(Boss);
    boss.healthInstance.RealValue = boss.healthInstance.CurrentValue = Big(1e5);
    for (int wait = 0; wait < 300 && Life(boss) == 1e5; ++wait) PlayOn(0.1);
    boss.StopAllRoutines();  // from here on, the boss neither moves nor attacks
    PlayerUnitModelSO& strength = *Soldier().playerModelSO;
    strength.criticalChanceInstance->CurrentValue = {};
    const auto measureDamage = [&] {
        const double life = Life(boss);
        PlayOn(60);
        return life - Life(boss);
    };

    const double plain = measureDamage();
    ASSERT_GT(plain, 0);
    PerkInstance& perk = *GetPlayerData()->perkInstances.front();
    perk.GetModel()->perkStatistic = {Sources().companionASPDStatistic, Big(100)};
    perk.levelPerk = 1;
    EXPECT_NEAR(measureDamage() / plain, 2, 0.15);
    strength.criticalChanceInstance->CurrentValue = Big(100);
    const double multiplier = strength.criticalDamageInstance.CurrentValue.ToDouble() / 100;
    ASSERT_GT(multiplier, 1.3);
    EXPECT_NEAR(measureDamage() / plain, 2 * multiplier, 0.15);

    Soldier().TakeDamage(Big(1e9), false);
    PlayOn(5);
    EXPECT_EQ(measureDamage(), 0) << "companions do not attack while the soldier is down";
    Soldier().ResetPlayerStats();
    EXPECT_GT(measureDamage(), 0);
}

// Returns how far the shadow is from the place where the zombie stands.
float FindShadow(BattleUnitController& zombie) {
    constexpr float middle = 1000, size = 100;  // pixels: the screen's middle, and the size of a world unit
    DrawList list;
    list.Clear({2 * middle, 2 * middle});
    Painter painter(list);
    painter.transform = Affine::From({middle, middle}, 0, {size, size});
    dynamic_cast<EnemyController&>(zombie).shadowSpriteRenderer->Draw(painter);
    const auto& corners = list.quads.at(0).corners;
    return ((corners[0].position.x + corners[2].position.x) / 2 - middle) / size;
}

// Zombies that attack must not move too fast for the eye, even if they come from a back row or are hit in
// mid-leap.
TEST_F(FightRules, BitingZombiesNeverMoveTooFastForTheEye) {
    constexpr float farthest = 2.8f, fastest = 0.5f;  // world units, and world units per frame
    Soldier().isInvincible = true;
    Position().currentRound = 6;
    Spawn(Zombie);
    PlayOn(25);
    const auto& wave = Singleton<SpawnManager>::get()->currentSpawnedEnemies;
    ASSERT_GT(wave.size(), 3u);
    for (const auto& zombie : wave) {
        zombie->healthInstance.RealValue = zombie->healthInstance.CurrentValue = Big(1e9);
        float nearest = 0, before = zombie->unitBody->position.x;
        for (int frame = 0; frame < 600; ++frame) {
            if (frame > 300 && frame % 7 == 0) zombie->TakeDamage(Big(1), false);
            StepFrame(0.01f);
            const float place = zombie->unitBody->position.x;
            EXPECT_LT(std::abs(place - std::exchange(before, place)), fastest) << frame;
            nearest = std::min(nearest, place);
            EXPECT_NEAR(FindShadow(*zombie), place, 0.02);
        }
        EXPECT_LT(nearest, -0.9f) << "every zombie leaps at the soldier";
        EXPECT_GE(nearest, -farthest);
    }
}

TEST_F(FightRules, ZombiesStumbleEquallyOftenAtEveryFrameRate) {
    auto& zombie = dynamic_cast<EnemyController&>(Spawn(Zombie));
    zombie.enemyModelSO->ModularZombieAnimationSO->HasStumblingEvent = true;
    for (const int frames : {30, 60, 240}) {
        zombie.GetObject().position.x = 1000;
        int stumbles = 0;
        bool wasStumbling = false;
        for (int frame = 0; frame < 60 * frames; ++frame) {
            StepFrame(1.0f / static_cast<float>(frames));
            const Animation* animation = zombie.enemyAnimationExecutor->TrackEntry->animation;
            const bool isStumbling = animation && animation->name == "ANIM_Z_StumblingEvent";
            stumbles += isStumbling && !wasStumbling;
            wasStumbling = isStumbling;
        }
        EXPECT_NEAR(stumbles, 12, 2) << frames;
    }
}

TEST_F(FightRules, AZombieThatDiesInMidLeapFallsThere) {
    Soldier().isInvincible = true;
    auto& zombie = dynamic_cast<EnemyController&>(Spawn(Zombie));
    for (int frame = 0; frame < 3000 && zombie.unitBody->position.x > -0.9f; ++frame) StepFrame(0.01f);
    const float place = zombie.unitBody->GetWorldPosition().x;
    ASSERT_LT(place, zombie.GetObject().GetWorldPosition().x - 0.8f);
    zombie.TakeDamage(Big(1e9), false);
    EXPECT_FLOAT_EQ(zombie.GetObject().GetWorldPosition().x, place);
}

TEST_F(FightRules, TheSoldierEvadesHisShareOfHits) {
    PerkInstance& perk = *GetPlayerData()->perkInstances.front();
    perk.GetModel()->perkStatistic = {Sources().evasionStatistic, Big(25)};
    constexpr int hits = 400;
    for (const int level : {0, 1, 3}) {
        perk.levelPerk = level;
        const double life = Life(Soldier());
        for (int hit = 0; hit < hits; ++hit) Soldier().TakeDamage(Big(life / 2 / hits), false);
        const double taken = (life - Life(Soldier())) / (life / 2);
        EXPECT_NEAR(taken, 1 - 0.25 * level, 0.07) << level;
    }
}

TEST_F(FightRules, TheSoldierRecoversEverySecondUntilHeIsWhole) {
    const double whole = Life(Soldier());
    const double recovery = Soldier().healthRecoveryInstance.CurrentValue.ToDouble();
    ASSERT_GT(recovery, 0);
    Soldier().TakeDamage(Big(2.5 * recovery), false);
    PlayOn(2);
    EXPECT_NEAR(Life(Soldier()), whole - 0.5 * recovery, 0.01);
    PlayOn(2);
    EXPECT_NEAR(Life(Soldier()), whole, 0.01);
}

TEST_F(FightRules, SlowFramesAndDoubleSpeedLoseNoShotsBlowsOrHealing) {
    auto& companions = GetPlayerData()->companionPlayerConfiguration;
    const CompanionInstance& companion = *companions.instances[0];
    companions.FillSlot(*companions.slots[0], companions.instances[0]);
    BuildCompanions();
    Soldier().playerModelSO->criticalChanceInstance->CurrentValue = {};
    auto& boss = dynamic_cast<EnemyController&>(Spawn(Boss));
    boss.healthInstance.RealValue = boss.healthInstance.CurrentValue = Big(1e4);
    constexpr double scratch = 0.01;  // so small that all blows together hurt less than one healing restores
    boss.atkInstance.CurrentValue = Big(scratch);
    const double whole = Life(Soldier()), recovery = Soldier().healthRecoveryInstance.CurrentValue.ToDouble();
    for (int wait = 0; wait < 300 && Life(Soldier()) == whole; ++wait) PlayOn(0.1);

    Singleton<TarselTimeScaleManager>::get()->SetTarselTimeScale(2);
    Soldier().healthInstance.CurrentValue = Big(1);
    const double bossLife = Life(boss);
    constexpr double seconds = 80;  // of the fight
    constexpr double missed = 2;    // blows or healings that may be cut off at the start and the end
    PlayOn(seconds / 2, 1 / 19.0f);

    const double gained = Life(Soldier()) - 1, healings = std::ceil(gained / recovery);
    EXPECT_NEAR(healings, seconds, missed);
    EXPECT_NEAR((healings * recovery - gained) / scratch, seconds / boss.enemyModelSO->AttackSpeed, missed);
    EXPECT_NEAR((bossLife - Life(boss)) / GetTotalAttackAmount(companion).ToDouble(),
                seconds / companion.GetModel()->attackSpeed, missed);
}

}  // namespace
