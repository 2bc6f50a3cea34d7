#include "battle/campaign/global_level_manager.h"

#include <fmt/format.h>

#include "battle/battle_events.h"
#include "battle/campaign/defeat_messages_manager.h"
#include "battle/campaign/global_level_timeline_manager.h"
#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "battle/map/dynamic_map_action.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "battle/units/player_vfx_manager.h"
#include "engine/clock.h"
#include "engine/sound/audio_channel.h"
#include "framework/game_speed.h"
#include "platform/services/analytics.h"
#include "records/player/player.h"
#include "records/player/player_tracking.h"
#include "records/shared.h"
#include "stats/total_power.h"
#include "widgets/simple_panel.h"
#include "widgets/sound_actions.h"
#include "widgets/sounds.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr float secondsToFirstWave = 1.5f;
constexpr float secondsToWaveAfterLostBoss = 1.5f, secondsToWaveBehindPromotion = 0.5f;
constexpr float longestNoticeSeconds = 5;    // after this, a defeat no longer waits for its notice
constexpr float hiddenNoticeSeconds = 2.5f;  // a defeat without a notice takes as long as one with it

const Sound battleTrack("music_battle"), bossTrack("music_boss");
// These fill the silence while the music changes.
const Sound victoryFanfare("victory"), defeatFanfare("defeat");

// Returns a place as the battle reports name it, such as "Normal_03_07".
std::string Describe(const GlobalLevelProgression& position) {
    return fmt::format("{}_{:02}_{:02}", position.currentLevelDifficulty->difficultyName,
                       position.currentRound, position.currentStage);
}

// Whether an offer of the shop is open. The tips must not cover it.
bool IsPromotionShowing() { return IsScreenOpen("Promotion"); }

}  // namespace

void BuildGlobalLevelManager() {
    Create("Campaign", nullptr, [](Object& campaign) {
        campaign.Add<GlobalLevelDifficultyManager>().difficulties = AllAssets<GlobalLevelDifficultySO>();
        campaign.Add<GlobalLevelManager>();
        campaign.Add<PlayMusic>().musicTrack = battleTrack;
    });
}

GlobalLevelProgression& GlobalLevelManager::Position() const { return *PlayerBattleManager::GetPosition(); }

// --- Start ---

void GlobalLevelManager::Start() {
    GlobalLevelProgression& position = Position();
    position.currentWave = position.canAdvanceWave ? 1 : wavesPerStage - 1;
    // The battle's song has to come first. Memory keeps only the latest songs, so after a side mode, the
    // boss's would otherwise replace it.
    AudioChannel::Prepare(battleTrack);
    AudioChannel::Prepare(bossTrack);
    FollowTheFight();
    LeadTheTimeline();
    LeadTheBattlefield();
    StartRoutine(StartLevel());
}

void GlobalLevelManager::FollowTheFight() {
    auto& spawner = *Singleton<SpawnManager>::get();
    spawner.OnDefeatedEnemy.Add(*this, [this](bool isBoss) { lastEnemyKilledIsBoss = isBoss; });
    spawner.OnDefeatedWave.Add(*this, &GlobalLevelManager::GlobalAdvanceProgression);

    const auto& player = *Singleton<PlayerBattleManager>::get();
    player.player->OnBattleUnitDead.Add(*this, &GlobalLevelManager::SoldierFell);
    OnStageCleared.Add(*player.playerVFXManager, &PlayerVFXManager::TriggerPlayerVictoryVFX);
}

void GlobalLevelManager::LeadTheTimeline() {
    auto& timeline = GetTimeline();
    timeline.OnRetryBossClicked.Add(*this, &GlobalLevelManager::RetryBoss);
    timeline.OnTimerBossFinished.Add(*this, &GlobalLevelManager::TimeIsUp);
    timeline.OnBossTransitionFinished.Add(*this, &GlobalLevelManager::SpawnBoss);
    RefreshTimeline();
    if (!Position().canAdvanceWave) timeline.SetBossPanel();
}

// If the player moves up a stage, the battlefield scrolls on; if he falls back, it is rebuilt. In both cases,
// it then calls the next wave.
void GlobalLevelManager::LeadTheBattlefield() {
    auto& map = *Singleton<DynamicMapAction>::get();
    OnStageCleared.Add(map, &DynamicMapAction::AdvanceStage);
    OnRoundCleared.Add(map, &DynamicMapAction::AdvanceStage);
    OnStageFailed.Add(map, &DynamicMapAction::RefreshMap);
    OnRoundFailed.Add(map, &DynamicMapAction::RefreshMap);
    map.OnCallEnemies.Add(*this, [this] { CallNextWave(); });
    map.OnBossCleared.Add(*this, [this] { fightingBoss = false; });
    map.OnFadeInCompleted.Add(*this, &GlobalLevelManager::ShowNewStage);
    map.dynamicMapManager->isDungeon = false;
    map.Refresh();
}

Routine GlobalLevelManager::StartLevel() {
    if (!IsLandingUnlocked()) co_await Until(IsLandingUnlocked);
    co_await Seconds(secondsToFirstWave);
    if (!fightingBoss) CallNextWave();  // in the meantime, the player may have retried a boss
}

void GlobalLevelManager::CallNextWave(float delay) {
    Singleton<SpawnManager>::get()->CallSpawnEnemies(Position(), delay);
}

void GlobalLevelManager::RefreshTimeline() {
    GetTimeline().UpdateLevelProgressionUI(Position(), fightingBoss);
}

void GlobalLevelManager::ShowNewStage() {
    PlayerBattleManager::GetSoldier()->isInvincible = false;
    GetTimeline().SetTimelinePanel();
    RefreshTimeline();
}

// --- Moving up ---

void GlobalLevelManager::GlobalAdvanceProgression() {
    const GlobalLevelProgression& position = Position();
    if (!position.canAdvanceWave) {
        OnWaveCleared.Raise();
        CallNextWave();
    } else if (position.currentWave < wavesPerStage) {
        fightingBoss = position.currentWave == wavesPerStage - 1;
        if (fightingBoss) {
            BossTransitionSequence();
        } else {
            CallNextWave();
        }
        IncreaseCurrentLevelWave();
        RefreshTimeline();
    } else if (lastEnemyKilledIsBoss) {
        ClearBoss();
    }
}

void GlobalLevelManager::ClearBoss() {
    GlobalLevelProgression& position = Position();
    SendDesignEvent("BATTLE:WIN:" + Describe(position));
    SendDesignEvent(fmt::format("BATTLE:WIN_EXTENDED:{}-{}-{}", Describe(position),
                                static_cast<float>(Shared<PlayerTrackingDataInstance>().totalHoursPlayed),
                                CalculateTotalPower(PowerFor::Player).ToString()));
    PlayOneShotHigh(victoryFanfare);
    // Spit that is still in the air must not hurt the soldier: he has won, and runs on.
    PlayerBattleManager::GetSoldier()->isInvincible = true;
    OnSkillsReset().Raise(Cooldowns::Reset);
    position.currentWave = 1;
    if (position.currentStage < stagesPerRound) {
        IncreaseCurrentLevelStage();
    } else {
        position.currentStage = 1;
        if (position.currentRound < roundsPerDifficulty) {
            IncreaseCurrentLevelRound();
        } else {
            position.currentRound = 1;
            const int tier = position.currentLevelDifficulty->difficultyTier;
            IncreaseCurrentLevelDifficulty();
            // There is no stage after the last one, so it is played again and again.
            if (position.currentLevelDifficulty->difficultyTier == tier) {
                position.currentRound = roundsPerDifficulty;
                position.currentStage = stagesPerRound;
            }
        }
    }
    TryToRiseMaxProgression();
    OnBossClearedAndStageStarted.Raise();
    SendDesignEvent("BATTLE:START:" + Describe(position));
    lastEnemyKilledIsBoss = false;
    // The battlefield scrolls on by itself, and then calls the next wave.
}

void GlobalLevelManager::IncreaseCurrentLevelWave() {
    ++Position().currentWave;
    OnWaveCleared.Raise();
}

void GlobalLevelManager::IncreaseCurrentLevelStage() {
    ++Position().currentStage;
    ChangeMusic(battleTrack);
    OnStageCleared.Raise();
}

void GlobalLevelManager::IncreaseCurrentLevelRound() {
    ++Position().currentRound;
    ChangeMusic(battleTrack);
    OnStageCleared.Raise();
    OnRoundCleared.Raise();
}

void GlobalLevelManager::IncreaseCurrentLevelDifficulty() {
    GlobalLevelDifficultySO*& difficulty = Position().currentLevelDifficulty;
    difficulty = Singleton<GlobalLevelDifficultyManager>::get()->GiveNextDifficulty(difficulty);
    ChangeMusic(battleTrack);
    OnStageCleared.Raise();
    OnRoundCleared.Raise();
}

void GlobalLevelManager::TryToRiseMaxProgression() {
    const GlobalLevelProgression& position = Position();
    GlobalLevelProgression& best = GetPlayerData()->maxGlobalLevelProgression;
    if (!IsBeyond(position, best)) return;
    best.currentLevelDifficulty = position.currentLevelDifficulty;
    best.currentRound = position.currentRound;
    best.currentStage = position.currentStage;
}

// --- Moving down ---

void GlobalLevelManager::GlobalRegressionProgression() {
    GlobalLevelProgression& position = Position();
    GetTimeline().SetTimelinePanel();
    OnSkillsReset().Raise(Cooldowns::Reset);
    position.currentWave = 1;
    if (position.currentStage > 1) {
        DecreaseCurrentLevelStage();
    } else if (position.currentRound > 1) {
        position.currentStage = stagesPerRound;
        DecreaseCurrentLevelRound();
    } else if (position.currentLevelDifficulty->difficultyTier > 1) {
        position.currentStage = stagesPerRound;
        position.currentRound = roundsPerDifficulty;
        DecreaseCurrentLevelDifficulty();
    } else {
        // At the very first stage, there is nothing to lose, but its waves must still restart.
        Singleton<DynamicMapAction>::get()->RefreshMap();
    }
    RefreshTimeline();
}

void GlobalLevelManager::DecreaseCurrentLevelStage() {
    --Position().currentStage;
    OnStageFailed.Raise();
}

void GlobalLevelManager::DecreaseCurrentLevelRound() {
    --Position().currentRound;
    OnRoundFailed.Raise();
}

void GlobalLevelManager::DecreaseCurrentLevelDifficulty() {
    GlobalLevelDifficultySO*& difficulty = Position().currentLevelDifficulty;
    difficulty = Singleton<GlobalLevelDifficultyManager>::get()->GiveBeforeDifficulty(difficulty);
    OnRoundFailed.Raise();
}

// --- The boss ---

void GlobalLevelManager::BossTransitionSequence() {
    // Spit from the last wave must not defeat the soldier before the boss has appeared.
    PlayerBattleManager::GetSoldier()->isInvincible = true;
    ChangeMusic(bossTrack);
    OnSkillsReset().Raise(Cooldowns::Reset);
    GetTimeline().SetBossTransition();
}

void GlobalLevelManager::SpawnBoss() {
    PlayerBattleManager::GetSoldier()->isInvincible = false;
    Singleton<SpawnManager>::get()->CallSpawnBoss();
}

void GlobalLevelManager::RetryBoss() {
    auto& spawner = *Singleton<SpawnManager>::get();
    for (const Ref<BattleUnitController>& enemy : spawner.currentSpawnedEnemies) {
        if (enemy) enemy->isInvincible = true;
    }
    spawner.CleanTracks();
    Position().canAdvanceWave = true;
    GlobalAdvanceProgression();
}

// --- Defeat ---

void GlobalLevelManager::SoldierFell(BattleUnitController&) {
    deathMessage = "You have been defeated by the enemy.";
    Defeat();
}

void GlobalLevelManager::TimeIsUp() {
    deathMessage = "Time's up.";
    if (fightingBoss) Defeat();
}

void GlobalLevelManager::Defeat() {
    if (!defeat.IsRunning()) defeat = StartRoutine(PlayerDeadTransitionSequence());
}

Routine GlobalLevelManager::PlayerDeadTransitionSequence() {
    if (!canDie) co_return;
    // A bullet may still kill the soldier while a lesson has stopped the fight. The defeat waits until the
    // fight goes on.
    if (!IsGameRunning()) co_await Until(IsGameRunning);

    auto& stopper = *Singleton<TarselTimeStopper>::get();
    auto& player = *Singleton<PlayerBattleManager>::get();
    GetTimeline().EndBossTimer();
    ChangeMusic(battleTrack);
    PlayOneShotHigh(defeatFanfare);
    OnSkillsReset().Raise(Cooldowns::Keep);
    OnSkillsHidden().Raise(true);
    stopper.StopGameMotion();
    player.MakeEnemiesInvincibles();
    // Show no notice while the fight is covered. In the mine, "Time's up." would read as if digging had a
    // limit.
    const double start = Now().gameTime;
    if (Ref notice = Singleton<UnlockInformationDisplay>::get(); notice && !IsFightHidden()) {
        notice->messageDone = false;  // otherwise, an earlier notice would end the wait below
        notice->StartSequence(deathMessage);
        co_await Until([notice, latest = start + longestNoticeSeconds] {
            return !notice || notice->messageDone || IsFightHidden() || Now().gameTime >= latest;
        });
        if (notice && IsFightHidden()) notice->Hide();
    }
    if (IsFightHidden())
        co_await Until([end = start + hiddenNoticeSeconds] { return Now().gameTime >= end; });
    if (!IsPromotionShowing()) Singleton<DefeatMessagesManager>::get()->ShowDefeatMessages();
    co_await Seconds(0.5f);

    canDie = false;
    fightingBoss = false;
    SendDesignEvent("BATTLE:FAIL:" + Describe(Position()));
    co_await Seconds(0.25f);

    GetTimeline().CancelBoss();  // the last wave may have ended in the meantime, and called the boss
    Singleton<SpawnManager>::get()->CleanTracks();
    if (Position().IsAtBoss()) {
        PinBelowBoss();
    } else {
        Position().canAdvanceWave = true;
        GlobalRegressionProgression();
    }
    stopper.ResumeGameMotion();
    player.ResetPlayer();
    OnSkillsReset().Raise(Cooldowns::Reset);
    OnSkillsHidden().Raise(false);
    canDie = true;
}

// Repeats the fourth wave instead of moving on to the boss.
void GlobalLevelManager::PinBelowBoss() {
    GlobalLevelProgression& position = Position();
    position.canAdvanceWave = false;
    position.currentWave = wavesPerStage - 1;
    GetTimeline().SetBossPanel();
    CallNextWave(IsPromotionShowing() ? secondsToWaveBehindPromotion : secondsToWaveAfterLostBoss);
    OnPlayerDeadOnBoss.Raise();
}

// --- Difficulties ---

GlobalLevelDifficultySO* GlobalLevelDifficultyManager::GiveNextDifficulty(
    GlobalLevelDifficultySO* currentDifficulty) const {
    return FindTier(currentDifficulty->difficultyTier + 1, currentDifficulty);
}

GlobalLevelDifficultySO* GlobalLevelDifficultyManager::GiveBeforeDifficulty(
    GlobalLevelDifficultySO* currentDifficulty) const {
    return FindTier(currentDifficulty->difficultyTier - 1, currentDifficulty);
}

GlobalLevelDifficultySO* GlobalLevelDifficultyManager::FindTier(int tier,
                                                                GlobalLevelDifficultySO* otherwise) const {
    const auto found = std::ranges::find(difficulties, tier, &GlobalLevelDifficultySO::difficultyTier);
    return found == difficulties.end() ? otherwise : *found;
}
