#include <fmt/format.h>
#include <gtest/gtest.h>

#include <set>
#include <utility>

#include "battle/battle_events.h"
#include "battle/battlefield.h"
#include "battle/campaign/boss_transition_ui.h"
#include "battle/campaign/defeat_messages_manager.h"
#include "battle/campaign/global_level_manager.h"
#include "battle/campaign/global_level_timeline_manager.h"
#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "battle/map/dynamic_map_manager.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/battle_unit_controller.h"
#include "battle/units/enemy_controller.h"
#include "battle/units/player_battle_manager.h"
#include "battle/weapons/auto_attack_implementation.h"
#include "battle/weapons/weapon_behaviour_executor.h"
#include "device_in_memory.h"
#include "engine/content/content.h"
#include "engine/drawing/camera.h"
#include "engine/frame.h"
#include "engine/interface/canvas.h"
#include "engine/interface/controls.h"
#include "engine/objects/scenes.h"
#include "engine/random.h"
#include "framework/game_speed.h"
#include "onboarding/lessons/funel_manager.h"
#include "onboarding/story/chatter.h"
#include "platform/log.h"
#include "platform/preferences.h"
#include "play_on.h"
#include "player/player_manager.h"
#include "player/resources_manager.h"
#include "records/battle/environments.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/player/player_unit.h"
#include "records/stats/statistics.h"
#include "records/visuals/skins.h"
#include "stats/owned_effects_manager.h"
#include "visuals/enemy_animation_executor.h"
#include "visuals/player_animation_executor.h"
#include "widgets/audio_manager.h"
#include "widgets/camera_shake_manager.h"
#include "widgets/simple_panel.h"

namespace {

constexpr float frameSeconds = 1 / 30.0f;
constexpr IdleNumber deadly = {1, 12};

// The real main battle, but the soldier does not shoot unless a test lets him: enemies fall when it says so.
class BattleTest : public testing::Test {
protected:
    void SetUp() override {
        preferences::DeleteAll();
        Begin(1);
    }
    void TearDown() override { UnloadEverything(); }

    void Begin(int seed) {
        UnloadEverything();
        LoadContent("content");
        SeedRandom(seed);
        Create("Managers", nullptr, [](Object& managers) {
            managers.Add<OwnedEffectsManager>();
            AddFightManagers(managers);
            BuildAudioManager(managers);
        });
        CreateBlackCourtain();
        SkipAllLessons();
        LoadScene("BattlefieldGameplay");
        PlayOn(0.2f);
        PlayerBattleManager::GetSoldier()->WeaponBehaviourExecutor->isEnabled = false;
    }
    // Returns whether the condition came true in time.
    static bool PlayUntil(const std::function<bool()>& condition, float longest = 20) {
        for (float played = 0; played < longest; played += frameSeconds) {
            if (condition()) return true;
            StepFrame(frameSeconds);
        }
        return false;
    }

    static GlobalLevelProgression& Position() { return *PlayerBattleManager::GetPosition(); }
    static GlobalLevelManager& Campaign() { return *Singleton<GlobalLevelManager>::get(); }
    static SpawnManager& Spawner() { return *Singleton<SpawnManager>::get(); }
    static std::string Music() { return Singleton<AudioManager>::get()->currentLoopAudioClip->ID; }
    static bool AreEnemiesThere() { return !Spawner().currentSpawnedEnemies.empty(); }

    static void KillAll() {
        const std::vector<Ref<BattleUnitController>> enemies = Spawner().currentSpawnedEnemies;
        for (const auto& enemy : enemies) {
            if (enemy) enemy->TakeDamage(deadly, false);
        }
    }
    static bool IsDown() { return PlayerBattleManager::GetSoldier()->isPlayerAlreadyDead; }
    static void Fall() { PlayerBattleManager::GetSoldier()->TakeDamage(deadly, false); }

    static void GoTo(const char* difficulty, int round, int stage, int wave) {
        Position() = {round, stage, wave, FindAsset<GlobalLevelDifficultySO>(difficulty), true};
    }
    static std::string Place() {
        return Position().GetCurrentDifficultyString() + "-" + std::to_string(Position().currentWave);
    }
    // Fights on until the boss of the current stage appears.
    static void ReachBoss() {
        for (int wave = 1; wave <= 4; ++wave) {
            ASSERT_TRUE(PlayUntil(AreEnemiesThere)) << "wave " << wave;
            KillAll();
        }
        ASSERT_TRUE(PlayUntil(AreEnemiesThere)) << "boss";
    }
};

TEST_F(BattleTest, TheSoldierFiresUntilHeFalls) {
    auto countBullets = [] { return FindAll<AutoAttackImplementation>().size(); };
    AllyController& soldier = *PlayerBattleManager::GetSoldier();
    soldier.WeaponBehaviourExecutor->isEnabled = true;
    ASSERT_TRUE(PlayUntil([&] { return countBullets() > 0; }));
    Fall();
    EXPECT_EQ(countBullets(), 0u) << "bullets in flight disappear as well";
    EXPECT_FALSE(PlayUntil([&] { return countBullets() > 0; }, 0.4f));
    EXPECT_TRUE(PlayUntil([&] { return countBullets() > 0; })) << "once he is up again, he fights on";
}

TEST_F(BattleTest, FourWavesAndABossLeadToTheNextStage) {
    EXPECT_EQ(Music(), "music_battle");
    ReachBoss();
    EXPECT_EQ(Place(), "normal-1-1-5");
    EXPECT_EQ(Music(), "music_boss");
    EXPECT_TRUE(Campaign().fightingBoss);
    ASSERT_EQ(Spawner().currentSpawnedEnemies.size(), 1u);
    KillAll();
    EXPECT_EQ(Place(), "normal-1-2-1");
    Fall();
    EXPECT_FALSE(IsDown()) << "a late bullet cannot undo a victory";
    ASSERT_TRUE(PlayUntil(AreEnemiesThere)) << "the next stage begins by itself";
    EXPECT_TRUE(PlayUntil([] { return !Campaign().fightingBoss; }));
    EXPECT_EQ(GetPlayerData()->maxGlobalLevelProgression.currentStage, 2);
    EXPECT_EQ(CountLoggedErrors(), 0) << GetLastLoggedError();
}

TEST_F(BattleTest, TheSoldiersFallShakesTheScreenButNoOrdinaryZombies) {
    preferences::SetInt(FindAsset<SettingsPlayerSO>("settings")->cameraShakeKey, 1);
    Create("Shaker", nullptr).Add<CameraShakeManager>();
    const Object& eye = Singleton<Camera>::get()->GetObject();
    const auto isShaken = [&, rest = eye.position] { return eye.position != rest; };
    ASSERT_TRUE(PlayUntil(AreEnemiesThere));
    KillAll();
    EXPECT_FALSE(PlayUntil(isShaken, 1));
    Fall();
    EXPECT_TRUE(PlayUntil(isShaken, 1));
}

TEST_F(BattleTest, AfterABossThePartyRunsOffAndIsBackWhenTheDarkLifts) {
    const auto across = [] { return PlayerBattleManager::GetSoldier()->GetObject().GetWorldPosition().x; };
    auto& stopper = *Singleton<TarselTimeStopper>::get();
    for (const bool isHalted : {false, true}) {
        ReachBoss();
        KillAll();
        ASSERT_TRUE(PlayUntil([&] { return across() > 0; }, 1));
        if (isHalted) stopper.StopGameMotion();  // as a lesson does
        EXPECT_TRUE(PlayUntil([&] { return across() > fightEdge; }, 2));
        EXPECT_TRUE(PlayUntil([&] { return across() < 0; }, 0.3f));
        if (isHalted) stopper.ResumeGameMotion();
        EXPECT_FALSE(PlayUntil([&] { return across() > 0; }, 2));
    }
}

TEST_F(BattleTest, ALostBossPinsThePlayerUntilHeTriesAgain) {
    ReachBoss();
    ASSERT_TRUE(PlayUntil([] { return !Position().canAdvanceWave; }, 45)) << "the time runs out";
    EXPECT_EQ(Campaign().deathMessage, "Time's up.");
    ASSERT_TRUE(PlayUntil(AreEnemiesThere));
    KillAll();
    ASSERT_TRUE(PlayUntil(AreEnemiesThere)) << "the fourth wave comes again";
    EXPECT_EQ(Place(), "normal-1-1-4");

    Singleton<GlobalLevelTimelineManager>::get()->InvokeRetryBoss();
    EXPECT_FALSE(AreEnemiesThere());
    Fall();
    EXPECT_FALSE(IsDown()) << "the soldier cannot lose to a boss who has not appeared yet";
    ASSERT_TRUE(PlayUntil(AreEnemiesThere));
    KillAll();
    EXPECT_EQ(Place(), "normal-1-2-1");
}

TEST_F(BattleTest, ABossWhoIsCalledAsTheFightBeginsComesAlone) {
    Position().canAdvanceWave = false;
    Position().currentWave = wavesPerStage - 1;
    Campaign().RetryBoss();
    EXPECT_FALSE(PlayUntil(AreEnemiesThere, 2)) << "no zombie comes while the boss' banner is shown";
    EXPECT_TRUE(PlayUntil(AreEnemiesThere));
}

TEST_F(BattleTest, OpenTipsDoNotMakeTheFightQuieter) {
    const AudioManager& audio = *Singleton<AudioManager>::get();
    preferences::SetInt(audio.SettingsPlayer->sfxKey, 1);
    const float volume = audio.SoundSourceLow->volume;
    ASSERT_TRUE(PlayUntil(AreEnemiesThere));
    Fall();
    EXPECT_FALSE(PlayUntil([&] { return audio.SoundSourceLow->volume < volume; }, 6));
    EXPECT_TRUE(IsScreenOpen("Defeat"));
}

TEST_F(BattleTest, TheStreetFillsEveryScreen) {
    const Vec2 unfolded = {2120, 2120};
    SetScreenSize(unfolded);
    PlayOn(0.1f);
    EXPECT_EQ(Find<Camera>()->viewport.size.x, unfolded.x);
    SetScreenSize({1080, 1920});

    DynamicMapLayer& ground = *Singleton<DynamicMapManager>::get()->tarselRudoreLayers.front();
    const float half = ground.GetLayerLength() / static_cast<float>(2 * ground.LayerSpritesList.size());
    const auto countThings = [&ground] {
        std::size_t things = 0;
        for (const Ref<DynamicMapLayerSection>& section : ground.LayerSpritesList)
            things += section->GetObject().GetChildren().size();
        return things;
    };
    const std::size_t thingsBefore = countThings();
    for (int step = 0; step < 200; ++step) {
        float left = 0, right = 0;
        for (const Ref<DynamicMapLayerSection>& section : ground.LayerSpritesList) {
            left = std::min(left, section->GetObject().GetWorldPosition().x - half);
            right = std::max(right, section->GetObject().GetWorldPosition().x + half);
        }
        EXPECT_LT(left, -FightLength(unfolded.x / 2)) << step;
        EXPECT_GT(right, FightLength(unfolded.x / 2)) << step;
        ground.Scroll(0.5f);
    }
    StepFrame(0);
    EXPECT_EQ(countThings(), thingsBefore) << "things on the road behind the soldier are removed";
}

TEST_F(BattleTest, ThePrologueKeepsItsSkillsOnScreenWhenAPhoneIsUnfolded) {
    UnloadEverything();
    DeviceInMemory device;
    Create("Managers", nullptr, BuildAudioManager);
    LoadScene("Prologue");
    PlayOn(1);
    for (const Vec2 screen : {Vec2{1080, 2760}, Vec2{1766, 2120}, Vec2{1080, 2760}}) {
        SetScreenSize(screen);
        PlayOn(0.2f);
        Object* first = FindShown("Skill bar/Slot 1");
        ASSERT_TRUE(first);
        const Rect slot = first->Get<Box>()->GetScreenArea();
        EXPECT_GT(slot.position.y, screen.y * 0.75f);
        EXPECT_LT(slot.End().y, screen.y);
    }
    SetScreenSize({1080, 1920});
}

TEST_F(BattleTest, TheBossBannerStartsOffScreenAndItsRightEndNeverShows) {
    constexpr float slant = 30;  // the banner is tilted: horizontal distance between its right corners
    for (const Vec2 screen : {Vec2{1080, 1920}, Vec2{2120, 2120}}) {
        Begin(1);
        SetScreenSize(screen);  // the second phone is unfolded during the fight
        Position().canAdvanceWave = false;
        Position().currentWave = wavesPerStage - 1;
        Campaign().RetryBoss();
        const Object& banner = *Find<BossTransitionUI>()->GetObject().FindChild("Boss");
        const Box& picture = *banner.GetInChildren<Image>()->GetObject().Get<Box>();
        ASSERT_TRUE(PlayUntil([&] { return banner.IsActive(); }));
        EXPECT_TRUE(PlayUntil([&] {
            ListShown();  // lays out the screen, as every frame of the game does
            const Rect area = picture.GetScreenArea();
            EXPECT_GT(area.position.x + area.size.x - slant, screen.x);
            return !banner.IsActive();
        }));
        EXPECT_GT(picture.GetScreenArea().position.x, screen.x) << "the banner also started off screen";
    }
    SetScreenSize({1080, 1920});
}

TEST_F(BattleTest, ABossWhoIsCalledDuringADefeatDoesNotCome) {
    GoTo("normal", 1, 1, 4);
    ASSERT_TRUE(PlayUntil(AreEnemiesThere));
    Fall();
    Singleton<TarselTimeStopper>::get()->ResumeGameMotion();  // as if a lesson had just ended
    KillAll();
    EXPECT_EQ(Place(), "normal-1-1-5");
    PlayOn(40);  // by then, the boss would have run out of time
    EXPECT_EQ(Place(), "normal-1-1-4");
    Fall();
    EXPECT_TRUE(IsDown()) << "the fight goes on as ever";
}

TEST_F(BattleTest, ADefeatAtTheVeryFirstStageRestartsIt) {
    ASSERT_TRUE(PlayUntil(AreEnemiesThere));
    Fall();
    ASSERT_TRUE(PlayUntil([] { return !AreEnemiesThere(); }));
    ASSERT_TRUE(PlayUntil(AreEnemiesThere)) << "waves come again";
    EXPECT_EQ(Place(), "normal-1-1-1");
    EXPECT_FALSE(IsDown());
}

TEST_F(BattleTest, ASoldierWhoFellWhileTheFightWasStoppedIsBeatenWhenItGoesOn) {
    ASSERT_TRUE(PlayUntil(AreEnemiesThere));
    auto& stopper = *Singleton<TarselTimeStopper>::get();
    stopper.StopGameMotion();
    Fall();
    PlayOn(5);
    EXPECT_TRUE(IsDown());
    stopper.ResumeGameMotion();
    PlayOn(0.5f);
    AllyController& soldier = *PlayerBattleManager::GetSoldier();
    EXPECT_EQ(soldier.PlayerAnimationExecutor->TrackEntry->animation->name, "ANIM_Death");
    soldier.UpdateHelmet();
    EXPECT_EQ(soldier.PlayerAnimationExecutor->TrackEntry->animation->name, "ANIM_Death")
        << "a change of helmet does not raise the soldier";
    EXPECT_TRUE(PlayUntil([] { return !IsDown(); }));
}

TEST_F(BattleTest, LosingABonusToHisLifeDoesNotKillTheSoldier) {
    AllyController& soldier = *PlayerBattleManager::GetSoldier();
    StatisticInstance& life = *GetPlayerData()->GetStatistic(FindAsset<StatisticSO>("health"));
    life.Setup(50);
    OnRecalculateTotalPower().Raise();
    soldier.TakeDamage(soldier.healthInstance.RealValue - IdleNumber{5, 0}, false);
    life.Setup(1);
    OnRecalculateTotalPower().Raise();
    EXPECT_FALSE(IsDown());
    EXPECT_GT(soldier.healthInstance.CurrentValue.value, 0) << "otherwise, enemies would take him for dead";
    soldier.TakeDamage({2, 0}, false);
    EXPECT_TRUE(IsDown());
    life.Setup(50);
    OnRecalculateTotalPower().Raise();
    EXPECT_EQ(soldier.healthInstance.CurrentValue.value, 0) << "and gaining the bonus does not revive him";
}

TEST_F(BattleTest, TheSoldierFiresAgainWhenTheKingsEntranceIsCutShort) {
    WeaponBehaviourExecutor& gun = *PlayerBattleManager::GetSoldier()->WeaponBehaviourExecutor;
    gun.isEnabled = true;
    Spawner().CallSpawnZombieKing(*FindAsset<EnemyUnitModelSO>("boss_king"));
    EXPECT_FALSE(gun.isEnabled);
    Singleton<TarselTimeStopper>::get()->StopGameMotion();
    Singleton<TarselTimeStopper>::get()->ResumeGameMotion();
    EXPECT_TRUE(gun.isEnabled);
}

TEST_F(BattleTest, WinsAndDefeatsLeadAcrossRoundsAndDifficulties) {
    struct Step {
        const char* difficulty;
        int round, stage;
        const char *afterBoss, *afterDefeat;
    };
    for (const Step& step : {Step{"normal", 1, 1, "normal-1-2-1", "normal-1-1-1"},
                             Step{"normal", 3, 10, "normal-4-1-1", "normal-3-9-1"},
                             Step{"normal", 4, 1, "normal-4-2-1", "normal-3-10-1"},
                             Step{"normal", 10, 10, "hard-1-1-1", "normal-10-9-1"},
                             Step{"hard", 1, 1, "hard-1-2-1", "normal-10-10-1"},
                             Step{"beyond", 10, 10, "beyond-10-10-1", "beyond-10-9-1"}}) {
        GoTo(step.difficulty, step.round, step.stage, 5);
        Campaign().lastEnemyKilledIsBoss = true;
        Campaign().GlobalAdvanceProgression();
        EXPECT_EQ(Place(), step.afterBoss);
        GoTo(step.difficulty, step.round, step.stage, 3);
        Campaign().GlobalRegressionProgression();
        EXPECT_EQ(Place(), step.afterDefeat);
    }
    GoTo("normal", 2, 2, 5);
    Campaign().lastEnemyKilledIsBoss = false;
    Campaign().GlobalAdvanceProgression();
    EXPECT_EQ(Place(), "normal-2-2-5") << "an empty field is no victory";
}

TEST_F(BattleTest, EnemiesShareTheStrengthOfTheirStageAndPayItsGoldEach) {
    GoTo("normal", 3, 7, 1);
    Spawner().CallSpawnEnemies(Position(), 0);
    PlayOn(0.1f);
    const GlobalLevelDifficultySO& difficulty = *Position().currentLevelDifficulty;
    const auto size = static_cast<float>(Spawner().currentSpawnedEnemies.size());
    ASSERT_GE(size, 4);
    float lastX = 0;
    for (const auto& unit : Spawner().currentSpawnedEnemies) {
        const auto& enemy = dynamic_cast<const EnemyController&>(*unit);
        EXPECT_FLOAT_EQ(enemy.atkInstance.RealValue.ToDouble(),
                        difficulty.bossAtkAmounts[26].ToDouble() / size);
        EXPECT_FLOAT_EQ(enemy.healthInstance.RealValue.ToDouble(),
                        difficulty.bossLifeAmounts[26].ToDouble() *
                            enemy.enemyModelSO->HPMinorMultiplier.ToDouble() / size);
        EXPECT_FLOAT_EQ(enemy.droppedResourceInstance->amountIdleNumber.ToDouble(),
                        difficulty.bossGoldAmounts[26].ToDouble());
        EXPECT_GT(enemy.GetObject().GetWorldPosition().x, lastX) << "one behind the other";
        lastX = enemy.GetObject().GetWorldPosition().x - 1;
    }
}

TEST_F(BattleTest, AReplayedStageLeavesTheBestPositionAlone) {
    for (const int stage : {7, 3}) {
        GoTo("normal", 2, stage, 5);
        Campaign().lastEnemyKilledIsBoss = true;
        Campaign().GlobalAdvanceProgression();
        EXPECT_EQ(GetPlayerData()->maxGlobalLevelProgression.GetCurrentDifficultyString(), "normal-2-8");
    }
}

TEST_F(BattleTest, OnlyTheLastOfASwarmCountsAsItsBossAndNoneForTheCollection) {
    std::string reports;
    Spawner().OnDefeatedEnemy.Add(Spawner(), [&](bool isBoss) { reports += isBoss ? 'B' : '.'; });
    OnZombieKilled().Add(Spawner(), [&](ModularZombieSkinSO&) { reports += 'C'; });
    GoTo("normal", 1, 6, 5);
    Spawner().CallSpawnBoss();
    KillAll();
    EXPECT_EQ(reports, "...........B");
    reports.clear();
    Spawner().CallSpawnBoss();
    KillAll();
    EXPECT_EQ(reports, "CB") << "a single boss counts for the collection";
}

TEST_F(BattleTest, TheBossesClockStandsStillWithTheFight) {
    ReachBoss();
    auto& stopper = *Singleton<TarselTimeStopper>::get();
    PlayerBattleManager::GetSoldier()->isInvincible = true;
    PlayOn(10);
    stopper.StopGameMotion();
    PlayOn(40);
    stopper.ResumeGameMotion();
    PlayOn(19);
    EXPECT_EQ(Campaign().deathMessage, "");
    PlayOn(2);
    EXPECT_EQ(Campaign().deathMessage, "Time's up.");
}

TEST_F(BattleTest, TheNumbersOfHitsOnABossStandBesideHisLife) {
    constexpr float halfANumber = 0.9f;  // world units
    ReachBoss();
    const auto& boss = dynamic_cast<EnemyController&>(*Spawner().currentSpawnedEnemies.front());
    const Object& life = boss.healthBar->GetObject();
    const float endOfLife = life.GetWorldPosition().x + boss.healthBar->size.x / 2 * life.ToWorld().xx;
    EXPECT_GT(boss.textDamagePosition->GetWorldPosition().x - halfANumber, endOfLife);
}

TEST_F(BattleTest, ABossesLifeIsWrittenWithItsFraction) {
    ReachBoss();
    BattleUnitController& boss = *Spawner().currentSpawnedEnemies.front();
    boss.healthInstance.CurrentValue = {100.25f, 0};
    boss.TakeDamage({10, 0}, false);
    EXPECT_EQ(boss.healthBar->_lifeText, "90.25");
}

TEST_F(BattleTest, NoSpeechBubbleCoversTheLifeOfABoss) {
    ReachBoss();
    PlayerBattleManager::GetSoldier()->isInvincible = true;
    DialoguesManager& chatter = *Singleton<DialoguesManager>::get();
    chatter.minWaitTime = chatter.maxWaitTime = 3;
    chatter.StartDialogues();
    PlayOn(2.9f);  // until the boss stands in front of the soldier
    const HealthBars& life = *Spawner().currentSpawnedEnemies.front()->healthBar;
    const Vec3 middle = life.GetObject().GetWorldPosition();
    const float halfWidth = life.size.x / 2 * life.GetObject().ToWorld().xx;
    const Box& words = *chatter.playerCanvas->GetObject().GetInChildren<Frame>()->GetObject().Get<Box>();
    ASSERT_TRUE(PlayUntil([&] { return chatter.playerCanvas->IsOpen(); }));
    PlayOn(0.5f);
    EXPECT_LT(words.GetScreenArea().End().x, FindOnScreen(middle - Vec3{halfWidth, 0, 0}).x);
    EXPECT_FALSE(PlayUntil([&] { return chatter.enemyCanvas->IsOpen(); }));
}

TEST_F(BattleTest, TheBonusAgainstOrdinaryZombiesLeavesBossesOut) {
    GetPlayerData()
        ->GetStatistic(PlayerBattleManager::GetSoldier()->playerModelSO->_normalEnemyDamage)
        ->CurrentValue = {150, 0};
    auto hitForTen = [] {
        BattleUnitController& enemy = *Spawner().currentSpawnedEnemies.front();
        enemy.healthInstance.CurrentValue = enemy.healthInstance.RealValue = {100, 0};
        enemy.TakeDamage({10, 0}, false);
        return 100 - enemy.healthInstance.CurrentValue.ToDouble();
    };
    ASSERT_TRUE(PlayUntil(AreEnemiesThere));
    EXPECT_NEAR(hitForTen(), 15, 0.01);
    Spawner().CallSpawnBoss();
    EXPECT_NEAR(hitForTen(), 10, 0.01);
}

TEST_F(BattleTest, ABiteCostsTheWholeAttackAndSpitHalfOfIt) {
    AllyController& soldier = *PlayerBattleManager::GetSoldier();
    Campaign().StopAllRoutines();
    for (const auto& [kind, damage] : {std::pair{"shambler", 20}, {"spitter", 10}}) {
        soldier.ResetPlayerStats();
        Spawner().CallSpawnBossRushBoss(*FindAsset<EnemyUnitModelSO>(kind), {20, 0}, deadly);
        auto lost = [&] {
            return (soldier.healthInstance.RealValue - soldier.healthInstance.CurrentValue).ToDouble();
        };
        ASSERT_TRUE(PlayUntil([&] { return lost() > 0; }));
        EXPECT_NEAR(lost(), damage, 0.01) << kind;
    }
}

TEST_F(BattleTest, SkillsAreResetAndHiddenAroundBossesAndDefeats) {
    std::string told;
    OnSkillsReset().Add(
        Spawner(), [&](Cooldowns cooldowns) { told += cooldowns == Cooldowns::Reset ? "reset " : "keep "; });
    OnSkillsHidden().Add(Spawner(), [&](bool isHidden) { told += isHidden ? "hide " : "show "; });
    ReachBoss();
    KillAll();
    EXPECT_EQ(std::exchange(told, ""), "reset hide show reset ");
    ASSERT_TRUE(PlayUntil(AreEnemiesThere));
    Fall();
    ASSERT_TRUE(PlayUntil([] { return !IsDown(); }));
    EXPECT_EQ(told, "keep hide reset reset show ");
}

TEST_F(BattleTest, OnlyTheLessonAboutDefeatLetsTheTipsCome) {
    FunelUnitSO lesson;
    GetLessonState().funnelState = true;
    GetLessonState().currentFunelModel = &lesson;
    for (const bool isAboutDefeat : {false, true}) {
        lesson.isAboutDefeat = isAboutDefeat;
        Singleton<DefeatMessagesManager>::get()->ShowDefeatMessages();
        PlayOn(4);
        EXPECT_EQ(IsScreenOpen("Defeat"), isAboutDefeat);
    }
}

TEST_F(BattleTest, TheTipsAppearOnlyTenTimes) {
    DefeatMessagesUI& messages = *Singleton<DefeatMessagesManager>::get()->DefeatMessagesUI;
    messages.secondsToReapearTipsPanel = 1;
    int timesRead = 0;
    for (int defeat = 0; defeat < 12; ++defeat) {
        messages.SetLostMessages();
        PlayOn(3);
        timesRead += IsScreenOpen("Defeat");
        CloseAllScreens();
        PlayOn(1.5);
    }
    EXPECT_EQ(timesRead, 10);
}

TEST_F(BattleTest, NoZombieOfAWaveHaltsWhereAnotherStands) {
    PlayerBattleManager::GetSoldier()->isInvincible = true;
    Campaign().StopAllRoutines();
    for (int round = 1; round <= roundsPerDifficulty; ++round) {
        GoTo("normal", round, 6, 1);
        Spawner().CleanTracks();
        SeedRandom(round);  // the same waves, no matter how many numbers were drawn before
        Spawner().CallSpawnEnemies(Position(), 0);
        PlayOn(25);
        std::vector<Vec3> places;
        for (const auto& enemy : Spawner().currentSpawnedEnemies) {
            const Vec3 place = enemy->GetObject().GetWorldPosition();
            EXPECT_LT(place.x, attackLine) << "round " << round;
            for (const Vec3 other : places) EXPECT_GT((place - other).Length(), 0.7f) << "round " << round;
            places.push_back(place);
        }
    }
}

TEST_F(BattleTest, AZombieInTheBackRowAttacksAndStepsUpWhenTheFrontRowIsGone) {
    AllyController& soldier = *PlayerBattleManager::GetSoldier();
    Campaign().StopAllRoutines();
    Spawner().CleanTracks();
    Object& first = Create("First row", nullptr);
    Object& second = Create("Second row", nullptr);
    Spawner().crowd.ClaimHalt(first, 3.7f, 3.7f);
    Spawner().crowd.ClaimHalt(second, 5.2f, 5.2f);
    GoTo("normal", 1, 1, 1);
    Spawner().CallSpawnEnemies(Position(), 0);
    PlayOn(0.1f);
    while (Spawner().currentSpawnedEnemies.size() > 1) {
        Spawner().currentSpawnedEnemies.back()->TakeDamage(deadly, false);
    }
    PlayOn(15);
    const Object& zombie = Spawner().currentSpawnedEnemies.front()->GetObject();
    EXPECT_GT(zombie.GetWorldPosition().x - soldierPlace.x, 5.5f);
    EXPECT_LT(zombie.GetWorldPosition().x, attackLine);
    EXPECT_LT(soldier.healthInstance.CurrentValue, soldier.healthInstance.RealValue);

    Spawner().crowd.Leave(first);
    Spawner().crowd.Leave(second);
    EXPECT_TRUE(PlayUntil([&] { return zombie.GetWorldPosition().x - soldierPlace.x < 4.5f; }, 15));
}

TEST_F(BattleTest, EachPlaceOfAWaveIsDrawnByItself) {
    GoTo("normal", 4, 6, 1);
    int slowBeforeQuick = 0, quickBeforeSlow = 0, alike = 0;
    for (int wave = 0; wave < 60; ++wave) {
        Spawner().CleanTracks();
        Spawner().CallSpawnEnemies(Position(), 0);
        PlayOn(0.1f);
        const EnemyController* before = nullptr;
        for (const auto& unit : Spawner().currentSpawnedEnemies) {
            const auto& zombie = dynamic_cast<const EnemyController&>(*unit);
            if (before) {
                const float gain = zombie.enemyModelSO->walkingSpeed - before->enemyModelSO->walkingSpeed;
                slowBeforeQuick += gain > 0;
                quickBeforeSlow += gain < 0;
                alike += zombie.enemyAnimationExecutor->modularSkinSO ==
                         before->enemyAnimationExecutor->modularSkinSO;
            }
            before = &zombie;
        }
    }
    EXPECT_NEAR(slowBeforeQuick, quickBeforeSlow, 30);
    EXPECT_GT(slowBeforeQuick, 20);
    EXPECT_GT(alike, 0) << "twins may walk side by side";
}

TEST_F(BattleTest, ContentInWhichAZombieHaltsOutOfShotIsRefused) {
    EnemyUnitModelSO spitter = *FindAsset<EnemyUnitModelSO>("spitter");
    std::string complaints;
    const auto complain = [&](std::string_view what) { complaints += what; };
    spitter.Check(complain);
    EXPECT_EQ(complaints, "");
    spitter.stopDistanceMaxOffset = longestShot - spitter.stopDistanceToPlayer;
    spitter.Check(complain);
    EXPECT_NE(complaints, "");
}

TEST_F(BattleTest, EveryLookComesInSomeDifficulty) {
    std::set<std::string> unseen;
    for (const auto* skin : AllAssets<ModularZombieSkinSO>()) unseen.insert(skin->ID);
    EnemyController& zombie = *Create(Prefab("zombie"), Vec3{}).Get<EnemyController>();
    for (const auto* difficulty : AllAssets<GlobalLevelDifficultySO>()) {
        for (const RoundData* round : difficulty->rounds) {
            for (int draw = 0; draw < 50; ++draw) {
                zombie.enemyModelSO = draw < stagesPerRound ? round->bossTypeEnemy[draw]
                                                            : round->GiveRandomPonderedEnemyModel();
                if (!zombie.enemyModelSO->IsBlockade)
                    unseen.erase(zombie.GiveRandomEnemySkin(*difficulty)->ID);
            }
        }
    }
    EXPECT_EQ(unseen, std::set<std::string>()) << "the collection could never be completed";
}

TEST_F(BattleTest, NoZombieRunsIntoTheSoldierWithTheCane) {
    AllyController& soldier = *PlayerBattleManager::GetSoldier();
    soldier.WeaponBehaviourExecutor->ChangeWeapon(Prefab("walking_cane"), *soldier.WeaponSpawnPoint);
    ASSERT_TRUE(PlayUntil(AreEnemiesThere));
    PlayOn(5);
    ASSERT_TRUE(AreEnemiesThere());
    for (const auto& enemy : Spawner().currentSpawnedEnemies) {
        EXPECT_GT(enemy->GetObject().GetWorldPosition().x, soldierPlace.x + 1);
    }
}

TEST_F(BattleTest, AZombieBringsTheSoldierWithTheCaneHisFirstGun) {
    AllyController& soldier = *PlayerBattleManager::GetSoldier();
    auto countGuns = [] {
        GoTo("normal", 1, 2, 2);
        Spawner().CleanTracks();
        Spawner().CallSpawnEnemies(Position(), 0);
        PlayOn(0.1f);
        return std::ranges::count_if(Spawner().currentSpawnedEnemies, [](const auto& enemy) {
            return dynamic_cast<const EnemyController&>(*enemy).enemyModelSO->IsGunDropped;
        });
    };
    EXPECT_EQ(countGuns(), 0) << "the soldier has a gun already";
    soldier.WeaponBehaviourExecutor->ChangeWeapon(Prefab("walking_cane"), *soldier.WeaponSpawnPoint);
    EXPECT_EQ(countGuns(), 1);
    KillAll();
    EXPECT_FALSE(soldier.WeaponBehaviourExecutor->IsWalkingCaneActivated());
    EXPECT_EQ(soldier.GetCurrentWeaponAnimationType(), "Light");
}

TEST_F(BattleTest, EqualSeedsGiveEqualFights) {
    auto fight = [this] {
        Begin(7);
        std::string state;
        for (int second = 0; second < 30; ++second) {
            PlayOn(1);
            if (second % 10 == 9) KillAll();
            for (const auto& enemy : Spawner().currentSpawnedEnemies) {
                const Vec3 place = enemy->GetObject().GetWorldPosition();
                state += fmt::format("{} {} {};", place.x, place.y, enemy->healthInstance.CurrentValue.value);
            }
            state += Place() + "\n";
        }
        return state;
    };
    const std::string first = fight();
    EXPECT_EQ(first, fight());
}

TEST_F(BattleTest, SideModesFightOnTheSameBattlefieldWithoutACampaign) {
    UnloadEverything();
    Create("Managers", nullptr, [](Object& managers) {
        managers.Add<OwnedEffectsManager>();
        AddFightManagers(managers);
    });
    BuildBattlefield();
    BuildTimeline();
    PlayOn(0.2f);
    Singleton<DynamicMapManager>::get()->SetCurrentMap(*FindAsset<EnvironmentSO>("desert"));
    EnemyUnitModelSO& king = *FindAsset<EnemyUnitModelSO>("boss_king");
    int defeated = 0, bars = 0;
    Spawner().OnDungeonBossDefeated.Add(Spawner(), [&] { ++defeated; });

    auto& timeline = *Singleton<GlobalLevelTimelineManager>::get();
    bool isTimeUp = false;
    timeline.OnTimerLateralFinished.Add(timeline, [&] { isTimeUp = true; });
    timeline.SetLateralTimer(2);
    EXPECT_TRUE(PlayUntil([&] { return isTimeUp; }, 3));

    Spawner().CallSpawnBossRushBoss(king, {1, 0}, {50, 0});
    EXPECT_TRUE(PlayUntil([&] { return defeated == 1; })) << "the soldier shoots the boss";

    EnemyController& runner = Spawner().CallSpawnGoldRushBoss(king, {500, 1});
    PlayOn(3);
    runner.StartRunawaySequence();
    PlayOn(1);
    EXPECT_GT(runner.GetObject().GetWorldPosition().x, 3);

    Spawner().CallSpawnZombieKing(king);
    auto& endless = dynamic_cast<EnemyController&>(*Spawner().currentSpawnedEnemies.front());
    endless.hasInfiniteHealth = true;
    endless.OnBattleUnitInfiniteHealthDefeated.Add(Spawner(), [&](IdleNumber, int count) { bars = count; });
    PlayOn(6);
    endless.TakeDamage(endless.healthInstance.RealValue * IdleNumber{2, 0}, false);
    EXPECT_GT(bars, 0);
    const IdleNumber damage = endless.totalDamageTaken;
    endless.TakeDamage(endless.healthInstance.CurrentValue / IdleNumber{10, 0}, false);
    EXPECT_GT(endless.totalDamageTaken, damage) << "every hit counts";
    EXPECT_EQ(Singleton<DynamicMapManager>::get()->currentEnvironmentSO->ID, "desert");
    EXPECT_EQ(CountLoggedErrors(), 0) << GetLastLoggedError();
}

}  // namespace
