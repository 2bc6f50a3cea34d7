#include <algorithm>
#include <cmath>
#include <set>

#include "cards/chests/chest_earnings.h"
#include "engine/interface/controls.h"
#include "framework/game_speed.h"
#include "platform/preferences.h"
#include "platform/services/analytics.h"
#include "platform/services/stand_in.h"
#include "player/broken_tries.h"
#include "player/feature_time_tracker.h"
#include "player/resources_manager.h"
#include "records/player/resource_kinds.h"
#include "records/preference_names.h"
#include "records/specialops/field_scenery.h"
#include "records/specialops/population.h"
#include "records/stats/rankings.h"
#include "specialops/defense/horde_defense_enemy_manager.h"
#include "specialops/defense/horde_defense_manager.h"
#include "specialops/defense/human_controller.h"
#include "specialops/horde.h"
#include "specialops/level_analytics.h"
#include "specialops/map/recharge_special_ops_energy_manager.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_human_manager.h"
#include "specialops/run/horde_level_rewards_manager.h"
#include "specialops/survival/horde_survival_enemy_manager.h"
#include "specialops/survival/horde_survival_manager.h"
#include "specialops/survival/horde_survival_time_manager.h"
#include "specialops/survival/human_survival_controller.h"
#include "startup/scenes/game_modes.h"
#include "startup/server/server_error_manager.h"
#include "stats/stat_sources.h"
#include "visuals/enemy_animation_executor.h"
#include "visuals/player_aim_ik.h"
#include "visuals/player_animation_executor.h"

namespace {

constexpr float frame = 0.05f;

struct RunsTest : HordeTest {
    // Takes cards, and passes each living zombie to `meet` in every frame, until the run is won.
    static void PlayThrough(const std::function<void(HordeEnemyUnit&)>& meet) {
        HoldFire();
        GetRun().GetHumans().maxHumanSpawns = 0;
        for (int i = 0; i < 20000 && GetRun().GetState() != State::Won; ++i) {
            StepFrame(frame);
            GetRun().startingCharacter->canShot = false;
            for (const auto& member : GetRun().squadCharacters) member->rangeAttack = 0;
            for (HordeEnemyUnit* zombie : GetRun().GetEnemies().ListZombies()) {
                if (!zombie->IsDead()) meet(*zombie);
            }
            TakeAnyCard();
        }
        ASSERT_EQ(GetRun().GetState(), State::Won);
    }
};

TEST_F(RunsTest, StarsDependOnTheLifeThatIsLeft) {
    HordeManager& run = Enter(1, 6);
    run.AugmentMaxHealBase(Big(100));
    for (const auto& [life, stars] : {std::pair{95.0, 3}, {90, 3}, {89.9, 2}, {70, 2}, {69, 1}, {0, 1}}) {
        run.lifeCurrent = Big(life);
        EXPECT_EQ(run.GetLevelStars(), stars) << life;
    }
}

TEST_F(RunsTest, ADefenseBringsItsWavesAsItsTablesSay) {
    Enter(2, 3);
    InteractiveZoneSO& zone = GetChosenZone();
    zone.baseHealthEnemies = Big(100);
    zone.multiplierHealthEnemiesPerWave = Big(1.25);
    GetChosenLevel().multiplierHealthEnemiesLevel = Big(1);
    EXPECT_NEAR(HordeEnemyManager::CalculateTransformedLife(3).ToDouble(), 375, 0.01);

    std::vector<int> counts(wavesOfLevel);
    int bosses = 0;
    PlayThrough([&](HordeEnemyUnit& zombie) {
        const int wave = GetRun().GetWave();
        const bool isBoss = zombie.enemyModelSO->IsBoss;
        ++(isBoss ? bosses : counts[wave - 1]);
        const double life =
            (zombie.healthInstance.RealValue / zombie.enemyModelSO->HPMinorMultiplier).ToDouble();
        EXPECT_NEAR(life, 100 * std::pow(1.25, wave) * (isBoss ? 10 : 1), 0.1);
        EXPECT_EQ(zombie.atk.value, isBoss ? 15 : 2);
        Kill(zombie);
    });
    EXPECT_EQ(counts, GetChosenLevel().totalEnemiesPerWave);
    EXPECT_EQ(bosses, 1);
    EXPECT_EQ(GetRun().decisionsTaken, 5);
}

TEST_F(RunsTest, ASurvivalFollowsItsTimeline) {
    Enter(3, 3);
    const InteractiveZoneSO& zone = GetChosenZone();
    const HordeSurvivalTimeManager& time = GetSurvival().GetTimeManager();
    std::vector<int> waveTimes, leaders;
    std::vector<std::string> minutes;
    GetSurvival().GetTimeManager().OnNextWaveCall.Add(GetRun(),
                                                      [&] { waveTimes.push_back(time.currentPlaytime); });
    GetRun().OnAnnounced.Add(GetRun(), [&](const HordeManager::Announcement& it) {
        if (it.text.ends_with("LEFT!") && !std::ranges::count(minutes, it.text)) minutes.push_back(it.text);
    });
    PlayThrough([&](HordeEnemyUnit& zombie) {
        if (zombie.enemyModelSO->IsBoss) {
            leaders.push_back(GetRun().GetWave());
            EXPECT_EQ(zombie.IsCrowned(), GetRun().GetWave() == wavesOfLevel);
            const EnemyUnitModelSO& model = *zombie.enemyModelSO;
            EXPECT_EQ(zombie.GetObject().scale.x, model.bossExtraSizeValue);
            EXPECT_EQ(zombie.speedEnemy, model.walkingSpeed * HordeEnemyManager::BossSpeedMultiplier);
            EXPECT_GT(PlaceOf(zombie).Length(), HordeSurvivalManager::SpawnSafeDistanceThreshold - 1);
        }
        Kill(zombie);
    });
    EXPECT_EQ(waveTimes, (std::vector{270, 210, 150, 90, 45, 0}));
    EXPECT_EQ(leaders, (std::vector{2, 4, 6}));
    EXPECT_EQ(minutes, (std::vector<std::string>{"4 MINUTES LEFT!", "3 MINUTES LEFT!", "2 MINUTES LEFT!",
                                                 "1 MINUTE LEFT!"}));
    const int byTheClock = 1 + (zone.totalTime - zone.firstDecisionTime) / zone.decisionsTime;
    EXPECT_EQ(GetRun().decisionsTaken, byTheClock + 2) << "and one for each elite";
}

// The connection is lost while the mode changes: on the way in, and on the way out.
TEST_F(RunsTest, ALostConnectionReturnsTheEnergyOnTheWayIntoARunButNotOnTheWayOut) {
    for (const bool leaves : {false, true}) {
        HordeManager& run = Enter(1, 6);
        Create("Wallet", nullptr, [](Object& object) { object.Add<ResourcesManager>(); });
        auto& errors = Create("Errors", nullptr).Add<ServerErrorManager>();
        auto& energy = Create("Energy", nullptr).Add<RechargeSpecialOpsEnergyManager>();
        Create("Modes", nullptr).Add<GlobalGameModeManager>().isChanging = true;
        energy.Spend(3);
        if (leaves) run.RunAway();
        errors.SetError("500");
        const int left = energy.GetAmount();
        ReturnForBrokenTry(kinds::energy);
        EXPECT_EQ(energy.GetAmount(), left + (leaves ? 0 : 3));
    }
}

TEST_F(RunsTest, AnotherZombieComesEveryTwoSeconds) {
    HordeManager& run = EnterEmptyField(3, 3);
    run.GetObject().Get<HordeSurvivalEnemyManager>()->SpawnPassiveEnemies();
    PlayOn(5);
    EXPECT_EQ(run.GetEnemies().ListZombies().size(), 3u);
}

TEST_F(RunsTest, AZombieThatIsPushedFromBehindRunsFaster) {
    EnterEmptyField(1, 3);
    FindAsset<EnemyUnitModelSO>("horde_shambler")->walkingSpeed = 0.2f;
    const HordeEnemyUnit& first = Bring("horde_shambler", {10, 0});
    PlayOn(0.3);
    const float alone = 10 - PlaceOf(first).x;
    Bring("horde_shambler", PlaceOf(first) + Vec2{1.2f, 0});
    PlayOn(0.3);
    EXPECT_GT(10 - alone - PlaceOf(first).x, alone * 1.3f);
}

TEST_F(RunsTest, BossesAppearEvenOnAFullFieldAndAWonRunStaysWon) {
    HordeManager& run = Enter(1, 3);
    run.GetObject().Get<HordeSurvivalEnemyManager>()->maxConcurrentEnemies = 5;
    std::size_t most = 0;
    PlayThrough([&](HordeEnemyUnit& zombie) {
        run.lifeCurrent = run.lifeMax;
        if (zombie.enemyModelSO->IsBoss) Kill(zombie);
        most = std::max(most, run.GetEnemies().ListZombies().size());
    });
    EXPECT_LE(most, 6u) << "five zombies and a boss";
    run.TakeHit(Big(1000));
    run.GameOver();
    EXPECT_EQ(run.GetState(), State::Won);
    run.lifeCurrent = Big(85);
    run.HealBase(Big(HordeHuman::rescueHeal));
    EXPECT_EQ(run.GetLevelStars(), 2) << "the stars are already paid";
}

TEST_F(RunsTest, CardsStopTheClockAndWaitForEachOther) {
    HordeManager& run = Enter(1, 3);
    HordeSurvivalManager& survival = GetSurvival();
    while (run.GetState() != State::Choosing) PlayOn(0.1);
    const int left = survival.GetTimeManager().currentPlaytime;
    survival.OnEliteKill();
    run.TakeHit(Big(1000));
    PlayOn(20, frame);
    EXPECT_FALSE(IsGameRunning());
    EXPECT_EQ(survival.GetTimeManager().currentPlaytime, left);
    EXPECT_EQ(run.lifeCurrent.value, 100);

    for (const State next : {State::Choosing, State::Running}) {
        TakeAnyCard();
        PlayOn(1);
        EXPECT_EQ(run.GetState(), next);
    }
    EXPECT_TRUE(IsGameRunning());

    survival.OnEliteKill();
    PlayOn(0.3);
    survival.OnFinalBossKill();  // by a rocket that was in flight
    TakeAnyCard();
    PlayOn(1);
    EXPECT_EQ(run.GetState(), State::Won);
}

TEST_F(RunsTest, NoSurvivorBecomesAZombieWhileACardIsChosen) {
    HordeManager& run = EnterEmptyField(1, 3);
    HordeHumanManager& humans = run.GetHumans();
    humans.maxHumanSpawns = 1;
    humans.HumanSpawnRate = 2;
    humans.SpawnHuman({9, 0}, [](Object& object) { object.Add<HumanSurvivalController>(); });
    Bring("horde_shambler", {9, 1});
    GetSurvival().OnEliteKill();
    PlayOn(1);
    ASSERT_EQ(run.GetState(), State::Choosing);
    const float infection = humans.waitingHuman->HumanInfectAmount;
    PlayOn(10);
    ASSERT_TRUE(humans.waitingHuman);
    EXPECT_EQ(humans.waitingHuman->HumanInfectAmount, infection);

    humans.waitingHuman->HumanInfectAmount = 1;
    PlayOn(1);
    EXPECT_TRUE(humans.waitingHuman) << "the last step waits, too";
    TakeAnyCard();
    PlayOn(1);
    EXPECT_FALSE(humans.waitingHuman);
}

TEST_F(RunsTest, ASurvivorIsRescuedOrBecomesAZombie) {
    HordeManager& run = EnterEmptyField(1, 6);
    HordeHumanManager& humans = run.GetHumans();
    humans.maxHumanSpawns = 10;
    humans.HumanSpawnRate = 2;
    const auto bring = [&](Vec2 place) {
        humans.SpawnHuman(place, [place](Object& object) { object.Add<HumanController>(place); });
    };

    run.TakeHit(Big(30));
    bring(PlaceOf(*run.startingCharacter) + Vec2{3, 0});
    PlayOn(1.5);
    EXPECT_EQ(humans.humansSaved, 1);
    EXPECT_EQ(run.lifeCurrent.value, 80);

    bring({20, 20});
    bring({-20, 20});
    EXPECT_EQ(humans.spawnedHumans, 2) << "one at a time";
    EnemyUnitModelSO* shambler = FindAsset<EnemyUnitModelSO>("horde_shambler");
    GetChosenZone().EnemyProbablityData = {{shambler, 1}};
    shambler->walkingSpeed = 0;
    PlayOn(0.1);
    run.GetEnemies().SpawnTransformedEnemy(*humans.waitingHuman->humanUnit, {22, 20});
    PlayOn(4.5);
    EXPECT_TRUE(humans.waitingHuman);
    PlayOn(1.5);
    EXPECT_FALSE(humans.waitingHuman);
    EXPECT_EQ(run.GetEnemies().ListZombies().size(), 2u);
    EXPECT_EQ(humans.humansSaved, 1);
}

TEST_F(RunsTest, ASurvivorWhoReachesTheFallenSoldierIsRescuedAndAddsToTheRevive) {
    HordeManager& run = EnterEmptyField(1, 3);
    run.GetHumans().maxHumanSpawns = 1;
    run.GetHumans().HumanSpawnRate = 2;
    run.TakeHit(Big(1000));
    run.GetHumans().SpawnHuman({HordeHuman::HumanSavingRange + 0.1f, 0},
                               [](Object& object) { object.Add<HumanSurvivalController>(); });
    PlayOn(2.5);
    EXPECT_EQ(run.GetHumans().humansSaved, 1);
    WithoutVideos([&] { run.AskForRevive(); });
    EXPECT_EQ(run.lifeCurrent.value, 60);
}

TEST_F(RunsTest, TheSoldierHoldsFireWithinTheRingAndTurnsToTheNextZombieAtOnce) {
    HordeManager& run = Enter(1, 6);
    HordeCharacterUnit& soldier = *run.startingCharacter;
    PlayOn(1.2);
    run.GetEnemies().StopHordeEnemies();
    for (const float x : {1.0f, 2.0f})
        run.GetEnemies().SpawnTransformedEnemy(*GetSpecialOps().avatarList.front(), {x, -8});
    const std::vector<HordeEnemyUnit*> zombies = run.GetEnemies().ListZombies();

    soldier.GetObject().position = {0, -5.7f, 0};
    PlayOn(0.25);
    EXPECT_FALSE(soldier.EnemyTarget);
    soldier.GetObject().position = {0, -5.8f, 0};
    for (int i = 0; i < 20 && !soldier.EnemyTarget; ++i) StepFrame(1 / 60.0f);
    EXPECT_EQ(soldier.EnemyTarget.Get(), zombies[0]);
    Kill(*zombies[0]);
    StepFrame(1 / 60.0f);
    EXPECT_EQ(soldier.EnemyTarget.Get(), zombies[1]);
}

TEST_F(RunsTest, OnlyASurvivalHurriesAndShakesTheSoldier) {
    for (const auto& [level, pace, recoils] : {std::tuple{6, 1.0f, false}, {3, 1.3f, true}}) {
        HordeCharacterUnit& soldier = *EnterEmptyField(1, level).startingCharacter;
        Object& figure = *soldier.CharacterUnitObject;
        auto& animation = *figure.Get<PlayerAnimationExecutor>();
        EXPECT_EQ(animation.TrackEntry->timeScale, pace) << level;
        animation.Shoot(1);
        EXPECT_EQ(!animation.TrackEntry->loop, recoils) << level;
        EXPECT_EQ(figure.Get<PlayerAimIK>()->aimingMovement, recoils) << level;

        soldier.ShowMovement({1, 0});
        EXPECT_EQ(animation.TrackEntry->timeScale, 1)
            << level << ": the soldier hurries from his first shot on";
        animation.Shoot(1);
        EXPECT_EQ(animation.TrackEntry->timeScale, pace) << level;
    }
}

TEST_F(RunsTest, AttackGrowsWithPeopleAndInTheFirstLevelsWithTheWeapon) {
    const auto attackIn = [](int level) {
        HordeManager& run = Enter(1, level);
        run.EquipNewWeapon(*GetSpecialOps().weaponsAdditionalList.front());
        return run.startingCharacter->damage.ToDouble();
    };
    const double plain = attackIn(4);
    EXPECT_GT(attackIn(3), plain * 1.1);

    const PopulationBonusDataSO& steps = *FindAsset<PopulationBonusDataSO>("population_bonus");
    AddResource({kinds::population, steps.popAmountData[1]});
    EXPECT_NEAR(attackIn(4), plain * (1 + steps.popBonusData[1] / 100), 0.01);
}

TEST_F(RunsTest, OnlyOwnedCardsAddToTheAttackAndNoHelmets) {
    HordeManager& run = Enter(1, 6);
    const auto& player = Player();
    const auto gear = [&](GearTypeSO* type) {
        return player.gearPlayerConfiguration.GetGearInstancesFilteredByType(type).back();
    };
    const struct {
        std::shared_ptr<ICard> card;
        bool counts = true;
    } cases[] = {{gear(GetSpecialOps().weaponType)},
                 {gear(GetSpecialOps().tagsType)},
                 {gear(Shared<StatSourcesSO>().gearArmor), false},
                 {player.skillPlayerConfiguration.instances.back()},
                 {player.companionPlayerConfiguration.instances.back()}};
    for (const auto& [card, counts] : cases) {
        ASSERT_TRUE(card->IsLocked());
        const double before = run.CalculateAttack({}).ToDouble();
        card->Level->currentAmount = 1;
        const double percent =
            (card->GetOwnedEffectAmount() / GetSpecialOps().totalOwnedEffectDivisor).ToDouble();
        EXPECT_GT(percent, 1);
        EXPECT_NEAR(run.CalculateAttack({}).ToDouble() - before, counts ? 10 * percent / 100 : 0, 0.01)
            << card->CardName();
    }
}

TEST_F(RunsTest, ABlowMissesASoldierWhoWalksAway) {
    HordeManager& run = EnterEmptyField(2, 2);
    const float period = Bring("horde_shambler", {1, 0}).enemyModelSO->AttackSpeed;
    PlayOn(period * 0.6);
    EXPECT_EQ(run.lifeCurrent.value, 98);
    PlayOn(period * 1.1);
    EXPECT_EQ(run.lifeCurrent.value, 98) << "the second blow has only begun";
    run.startingCharacter->GetObject().position.x = -6;
    PlayOn(period * 0.6);
    EXPECT_EQ(run.lifeCurrent.value, 98);
}

TEST_F(RunsTest, ASpitterHurtsTheBaseWithOneGobAndInfectsNobody) {
    HordeManager& run = EnterEmptyField(1, 6);
    HordeHumanManager& humans = run.GetHumans();
    humans.maxHumanSpawns = 1;
    humans.HumanSpawnRate = 2;
    const Vec2 place = {8, 0};
    humans.SpawnHuman(place, [place](Object& object) { object.Add<HumanController>(place); });
    Bring("horde_spitter", place);
    for (int i = 0; i < 60 && run.lifeCurrent.value == 100; ++i) StepFrame(frame);
    PlayOn(0.5);
    EXPECT_EQ(run.lifeCurrent.value, 98);
    EXPECT_EQ(humans.waitingHuman->HumanInfectAmount, 0);
}

TEST_F(RunsTest, AFigureThatIsSwitchedOffComesBackWithItsNextAnimationInSurvival) {
    for (const auto& [level, isSurvival] : {std::pair{3, true}, {6, false}}) {
        EnterEmptyField(1, level);
        Object& figure = *Bring("horde_shambler", {0, 30}).CharacterUnitObject;
        figure.Get<WorldFigure>()->SetEnabled(false);
        auto& zombie = *figure.Get<EnemyAnimationExecutor>();
        zombie.Attack();
        EXPECT_EQ(figure.Get<WorldFigure>()->IsEnabled(), isSurvival) << level;
        EXPECT_EQ(zombie.TrackEntry->trackTime > 0, isSurvival) << "the animation must be seen in this frame";
    }
}

TEST_F(RunsTest, TheSquadLetsTheSoldierGoAheadForAsLongAtEveryFrameRate) {
    for (const int frames : {30, 60, 240}) {
        HordeManager& run = EnterEmptyField(1, 6);
        run.SpawnSquadCharacter(run.startingCharacter->recruit);
        PlayOn(1);
        const Object& member = run.squadCharacters.front()->GetObject();
        const float before = member.GetWorldPosition().x;
        run.RightJoystickMovement({1, 0});
        int waited = 0;
        for (; waited < 2 * frames && member.GetWorldPosition().x == before; ++waited)
            StepFrame(1.0f / static_cast<float>(frames));
        EXPECT_NEAR(static_cast<float>(waited) / static_cast<float>(frames), 1 / 3.0f, 0.05f) << frames;
    }
}

TEST_F(RunsTest, ASlightPullOfTheStickMovesTheSoldierAsFarAtEveryFrameRate) {
    for (const int frames : {30, 60, 240}) {
        HordeManager& run = EnterEmptyField(1, 6);
        run.effects.decisionsOwnedMovSpeed = 2;
        PlayOn(1);
        const Object& soldier = run.startingCharacter->GetObject();
        const float before = soldier.GetWorldPosition().x;
        run.RightJoystickMovement({0.2f, 0});
        for (int i = 0; i < frames; ++i) StepFrame(1.0f / static_cast<float>(frames));
        EXPECT_NEAR(soldier.GetWorldPosition().x - before, 20, 0.5f) << frames;
    }
}

TEST_F(RunsTest, TheBombsCarryTheAttackOfTheWholeSquad) {
    HordeManager& run = EnterEmptyField(5, 2);
    run.SpawnSquadCharacter(run.startingCharacter->recruit);
    const HordeEnemyUnit& zombie = Bring("horde_shambler", {0, 30});
    run.TakeHit(Big(1000));
    WithoutVideos([&] { run.AskForRevive(); });
    PlayOn(2);
    const StatisticInstance& life = zombie.healthInstance;
    EXPECT_NEAR((life.RealValue - life.CurrentValue).ToDouble(),
                2 * (run.startingCharacter->damage * GetSpecialOps().damageExplosionMultiplier).ToDouble(),
                1);
}

TEST_F(RunsTest, AfterAReviveTheRunGoesOnEvenIfNoZombieIsLeft) {
    HordeManager& defense = EnterEmptyField(1, 6);
    defense.TakeHit(Big(1000));
    WithoutVideos([&] { defense.AskForRevive(); });
    PlayOn(3);
    EXPECT_EQ(defense.GetWave(), 2) << "the rest of the wave never comes";

    // The boss was announced, but has not appeared yet.
    HordeManager& survival = EnterEmptyField(1, 3);
    while (survival.GetWave() < wavesOfLevel) GetSurvival().GetTimeManager().OnNextWaveCall.Raise();
    survival.TakeHit(Big(1000));
    WithoutVideos([&] { survival.AskForRevive(); });
    PlayOn(6);
    EXPECT_TRUE(std::ranges::any_of(survival.GetEnemies().ListZombies(), &HordeEnemyUnit::IsCrowned));
}

TEST_F(RunsTest, RecoveryComesAfterEachWaveOrMinute) {
    // Level 6 has six waves, and level 3 lasts three minutes. The cards that are taken on the way add much
    // less.
    for (const auto& [level, least] : {std::pair{6, 6}, {3, 3}}) {
        HordeManager& run = Enter(1, level);
        run.AugmentMaxHealBase(Big(100000));
        run.lifeCurrent = Big(1);
        DecisionManager::GiveDecision({DecisionKind::AutoRecover, 1000});
        PlayThrough(Kill);
        EXPECT_GT(run.lifeCurrent.ToDouble(), least * 1000) << level;
    }
}

TEST_F(RunsTest, EachWaveOfAGuidedLevelDrawsFromItsOwnTable) {
    Enter(1, 1);
    InteractiveLevelSO& level = GetChosenLevel();
    const auto only = [](const char* model) { return EnemyTable{{FindAsset<EnemyUnitModelSO>(model), 1}}; };
    level.passiveCustomSpawns = only("horde_shambler");
    level.firstHordeEnemyProbabilities = only("horde_gremlin");
    level.secondHordeEnemyProbabilities = only("horde_mourner");
    level.thirdHordeEnemyProbabilities = only("horde_charger");
    std::set<std::pair<int, const EnemyUnitModelSO*>> others;
    PlayThrough([&](HordeEnemyUnit& zombie) {
        if (zombie.enemyModelSO != level.passiveCustomSpawns[0].enemyType)
            others.emplace(GetRun().GetWave(), zombie.enemyModelSO);
        Kill(zombie);
    });
    EXPECT_EQ(others, (decltype(others){{1, level.firstHordeEnemyProbabilities[0].enemyType},
                                        {2, level.firstEliteEnemyModels[0]},
                                        {3, level.secondHordeEnemyProbabilities[0].enemyType},
                                        {4, level.secondEliteEnemyModels[0]},
                                        {5, level.thirdHordeEnemyProbabilities[0].enemyType},
                                        {6, level.bossEnemyModels[0]}}));
}

TEST_F(RunsTest, AttackersStopInFrontOfTheWallsOfTheBase) {
    Enter(2, 3);
    HoldFire();
    GetRun().GetHumans().maxHumanSpawns = 0;
    const Rect ground = {{-4.7f, -2.6f}, {9.4f, 3.4f}};  // the base as it is drawn
    std::set<std::pair<float, float>> places;
    for (int i = 0; i < 600 && GetRun().GetWave() == 1; ++i) {
        GetRun().lifeCurrent = GetRun().lifeMax;
        StepFrame(frame);
        for (const HordeEnemyUnit* zombie : GetRun().GetEnemies().ListZombies()) {
            const Vec2 place = PlaceOf(*zombie);
            EXPECT_FALSE(ground.Contains(place)) << place.x << " " << place.y;
            if (i == 599) places.insert({place.x, place.y});
        }
    }
    EXPECT_EQ(places.size(), GetChosenLevel().totalEnemiesPerWave[0]) << "each zombie has a place of its own";
}

TEST_F(RunsTest, TheTowerLetsTheSoldierBehindItBeSeen) {
    HordeManager& run = EnterEmptyField(1, 6);
    const Sprite& tower =
        *GetDefense().GetBase().FindChild("Building")->FindChild("base/tower")->Get<Sprite>();
    for (const auto& [place, isHidden] :
         {std::pair{Vec2{0, 0.2f}, true}, {{3, 0.2f}, false}, {{0, -2}, false}}) {
        run.startingCharacter->GetObject().position = OnGround(place);
        PlayOn(1);
        EXPECT_EQ(tower.color.a < 200, isHidden) << place.x << " " << place.y;
    }
}

TEST_F(RunsTest, ADefenderStopsAtTheEdgeAndMayWalkBack) {
    HordeManager& run = EnterEmptyField(1, 6);
    run.RightJoystickMovement({0, -1});
    PlayOn(5);
    EXPECT_NEAR(PlaceOf(*run.startingCharacter).y, -34, 0.5)
        << "the point that he walks to lies a step ahead";
    run.RightJoystickMovement({0, 1});
    PlayOn(1);
    EXPECT_NEAR(PlaceOf(*run.startingCharacter).y, -24, 1);
}

TEST_F(RunsTest, TheQuestionBeforeLeavingHidesNeitherTheCountsNorTheHeadingOfTheCards) {
    const HordeManager& run = Enter(1, 1);
    ASSERT_EQ(PressControl("Run away"), "");
    PlayOn(0.1);
    const auto findArea = [](const char* name) { return FindShown(name)->Get<Box>()->GetScreenArea(); };
    EXPECT_GE(findArea("Notices/Notice").position.y, findArea("Counts").End().y);

    while (run.GetState() != State::Choosing) PlayOn(0.1);
    PlayOn(4);
    ASSERT_EQ(PressControl("Run away"), "");
    PlayOn(0.6);
    EXPECT_LE(findArea("Notices/Notice").End().y, findArea("Table").position.y + 10);
}

TEST_F(RunsTest, EachZombieLeavesTwentyGems) {
    HordeManager& run = Enter(1, 3);
    HoldFire();
    run.GetEnemies().SpawnTransformedEnemy(*GetSpecialOps().avatarList.front(), {0, -1});
    PlayOn(1);
    const int before = run.GetDecisions().gemsAmount;
    EXPECT_GE(before, Decision{DecisionKind::Attack}.GetType().baseCost)
        << "gems for a first card lie around the soldier";
    Kill(*run.GetEnemies().ListZombies().front());
    PlayOn(1);
    EXPECT_EQ(run.GetDecisions().gemsAmount, before + 20);
}

TEST_F(RunsTest, AGradeIsPaidOnceAndThePartsEveryTime) {
    const struct {
        int life, best;
        bool paysGold, paysGems, paysParts;
    } wins[] = {{50, 1, true, false, false},
                {75, 2, true, true, false},
                {75, 2, false, false, false},
                {100, 3, true, true, true},
                {10, 3, false, false, false}};
    for (const auto& win : wins) {
        HordeManager& run = Enter(1, 3);
        GetWallet().ClearResources();
        Shared<RankableVariablesSO>().weeklyPopsObtained = 10;
        run.lifeCurrent = Big(win.life);
        run.GetHumans().humansSaved = 4;
        GetSurvival().OnFinalBossKill();
        GetSurvival().OnFinalBossKill();
        PlayOn(10, frame);
        EXPECT_EQ(GetOwned(kinds::gold).amountIdleNumber.value > 0, win.paysGold) << win.life;
        const LevelPackage package = GetAuthoredPackage(GetChosenLevel());
        EXPECT_EQ(GetOwned(kinds::gems).amountInteger, win.paysGems * package.gemsStarReward) << win.life;
        EXPECT_EQ(GetOwned(kinds::parts).amountInteger,
                  package.partsFixedReward + win.paysParts * package.partsStarReward)
            << win.life;
        EXPECT_EQ(preferences::GetInt(preferences::hasWonSpecialOps), 1);
        preferences::SetInt(preferences::hasWonSpecialOps, 0);
        EXPECT_EQ(GetOwned(kinds::population).amountInteger, 4);
        EXPECT_EQ(Shared<RankableVariablesSO>().weeklyPopsObtained, 14);
        EXPECT_EQ(GetSpecialOpsMap()->FindLevel(&GetChosenLevel())->starsGetted, win.best);
    }
}

TEST_F(RunsTest, ThePlayTimeStopsWhenTheWinnerLeaves) {
    StartAnalytics();
    HordeManager& run = Enter(1, 1);
    auto& times = Create("Times", nullptr).Add<TarselFeatureTimeTrackerManager>();
    StartTrackingLevel(GetChosenLevel());
    PlayOn(5.5);
    run.GetObject().Get<HordeLevelRewardsManager>()->Leave();
    PlayOn(100);
    times.Paused(true);
    EXPECT_TRUE(std::ranges::any_of(GetServiceNotes(), [](const std::string& note) {
        return note.find("TIME:SOPS_SURVIVAL_TIME = 5.") != std::string::npos;
    }));
}

TEST_F(RunsTest, TheServersAmountsAreReadWithCare) {
    const InteractiveLevelSO& defense = *FindAsset<InteractiveLevelSO>("IM1_Z1_L6");
    const LevelPackage package = ReadPackage("6~more|50|10|5", defense).value();
    EXPECT_NEAR(package.goldStarReward.ToDouble() / CalculateHoursOfGold(6).ToDouble(), 1, 0.001);
    EXPECT_EQ(std::tuple(package.gemsStarReward, package.partsStarReward, package.partsFixedReward),
              std::tuple(50, 10, 5));
    for (const char* reply : {"", "<html>", "2|50|10", "2|-50|10|5", "x|50|10|5"})
        EXPECT_FALSE(ReadPackage(reply, defense)) << reply;
}

TEST_F(RunsTest, ZombiesGetAroundEveryWallOnTheirWayToTheSoldier) {
    for (const HordeSurvivalMapData* map : AllAssets<HordeSurvivalMapData>()) {
        const SurvivalGround ground(*map);
        const auto expectWay = [&](Vec2 start, Vec2 goal) {
            Vec2 place = start, heading;
            for (int step = 0; step < 2000 && Distance(place, goal) > 1; ++step) {
                heading = ground.Slide(place, DirectionOf(goal - place), 0.5f, heading);
                place = ground.KeepInside(place + heading * 0.1f);
            }
            EXPECT_LE(Distance(place, goal), 1) << map->ID << " at " << place.x << ", " << place.y;
        };
        for (const Vec2 start : map->enemySpawnList) {
            for (const Vec2 goal : map->civilianSpawnList) expectWay(start, goal);
        }
        // Some houses reach beyond the fence, so there is only one way around them.
        for (const Rect& wall : map->ListWalls()) {
            const Vec2 middle = ground.KeepInside(wall.Center());
            const Vec2 beside[] = {{wall.position.x - 1, middle.y},
                                   {wall.End().x + 1, middle.y},
                                   {middle.x, wall.position.y - 1},
                                   {middle.x, wall.End().y + 1}};
            for (const Vec2 start : beside) {
                for (const Vec2 goal : beside) {
                    if (ground.IsFree(start) && ground.IsFree(goal)) expectWay(start, goal);
                }
            }
        }
    }
}

TEST_F(RunsTest, NobodyOfTheSquadHaltsInsideAHouse) {
    HordeManager& run = EnterEmptyField(1, 3);
    GetSurvival().GetTimeManager().StopAllRoutines();  // no cards
    for (int i = 0; i < largestSquad; ++i) run.SpawnSquadCharacter(run.startingCharacter->recruit);
    const SurvivalGround& ground = GetSurvival().GetGround();
    for (const Rect& wall : GetChosenLevel().SurvivalMapPrefab->ListWalls()) {
        const Vec2 door = {wall.Center().x, wall.position.y - 0.7f};
        if (!ground.IsFree(door)) continue;
        run.startingCharacter->GetObject().position = OnGround(door);
        PlayOn(8);
        for (const auto& member : run.squadCharacters) {
            const Vec2 place = PlaceOf(*member);
            EXPECT_FALSE(wall.Inset(0.3f).Contains(place)) << place.x << ", " << place.y;
        }
    }
}

TEST_F(RunsTest, TheSquadDoesNotTurnAroundAtEveryHouse) {
    HordeManager& run = EnterEmptyField(1, 3);
    GetSurvival().GetTimeManager().StopAllRoutines();  // no cards
    for (int i = 0; i < largestSquad; ++i) run.SpawnSquadCharacter(run.startingCharacter->recruit);
    int turnedAround = 0;
    for (const float street : {-15.8f, 9.3f}) {  // in front of a row of houses
        run.startingCharacter->GetObject().position = OnGround({-38, street});
        run.RightJoystickMovement({});
        PlayOn(8);
        run.RightJoystickMovement({1, 0});
        PlayOn(1);
        for (int frames = 0; frames < 200; ++frames) {
            StepFrame(frame);
            for (const auto& member : run.squadCharacters)
                turnedAround += member->CharacterUnitObject->scale.x < 0;
        }
    }
    EXPECT_EQ(turnedAround, 0);
}

}  // namespace
