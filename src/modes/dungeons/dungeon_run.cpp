#include "modes/dungeons/dungeon_run.h"

#include <fmt/format.h>

#include "battle/battle_events.h"
#include "battle/campaign/global_level_timeline_manager.h"
#include "battle/map/dynamic_map_action.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "engine/clock.h"
#include "framework/game_speed.h"
#include "modes/dungeons/dungeon_manager.h"
#include "modes/dungeons/dungeon_rewards.h"
#include "modes/dungeons/dungeon_status.h"
#include "platform/services/analytics.h"
#include "player/resources_manager.h"
#include "startup/saving/persistency_manager.h"
#include "startup/scenes/game_modes.h"
#include "widgets/show_claim_reward_panel_action.h"
#include "widgets/sounds.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr float fadeSeconds = 0.3f;

const Sound enterSound("dungeon_gate"), victoryFanfare("victory"), defeatFanfare("defeat");

}  // namespace

// --- Into the fight ---

void DungeonRun::Start() {
    ChangeMusic(dungeon.music);
    PlayOneShotUI(enterSound);  // not before the change of modes, which stops all sounds
    GetTimeline().HideDifficultyPanel();
    Singleton<FadeSystem>::get()->canvasGroup->alpha = 1;
    fight = StartRoutine(Begin());
}

Routine DungeonRun::Begin() {
    co_await Frames(1);
    Singleton<DynamicMapManager>::get()->SetCurrentMap(*dungeon.dungeonEnvironmentSO);
    Singleton<FadeSystem>::get()->FadeOut(fadeSeconds);
    Singleton<PlayerBattleManager>::get()->ResetPlayer();

    const auto endFight = [this](const char* reason) {
        if (!IsFighting()) return;
        ShowNotice(reason);
        EndFight();
    };
    PlayerBattleManager::GetSoldier()->OnBattleUnitDead.Add(
        *this, [endFight](BattleUnitController&) { endFight("You have been defeated by the enemy."); });
    GetTimeline().OnTimerLateralFinished.Add(*this, [endFight] { endFight("Time's up."); });
    co_await StartSequence();
}

void DungeonRun::StartTimer() { GetTimeline().SetLateralTimer(dungeon.secondsTimer); }

// --- The outcome ---

void DungeonRun::Decide(Stage outcome) {
    stage = outcome;
    fight.Stop();
    GetTimeline().StopLateralTimer();
    Singleton<PlayerBattleManager>::get()->MakeEnemiesInvincibles();
    PlayerBattleManager::GetSoldier()->isInvincible = true;
    OnSkillsHidden().Raise(true);
    OnChanged.Raise();
}

void DungeonRun::Lose() {
    Decide(Stage::Lost);
    SetDungeonStatus(dungeon, DungeonStatus::Failed);
}

void DungeonRun::Earn() {
    Decide(Stage::Paying);
    PlayOneShotHigh(victoryFanfare);
}

void DungeonRun::SubstractKey() {
    if (DungeonManager::CanEnterDungeonWithKeys(dungeon)) SubstractResources({dungeon.dungeonKeySO, 1});
    SetDungeonStatus(dungeon, DungeonStatus::Finished);
}

Routine DungeonRun::WaitForPrize(double prizeAt) {
    co_await Until([this, prizeAt] { return isExitWanted || Now().realTime >= prizeAt; });
    stage = Stage::Paid;
}

void DungeonRun::Report(std::string_view outcome, int number) const {
    SendDesignEvent(fmt::format("DUNGEON:{}:{}_{:03}", outcome, dungeon.GetCodeName(), number));
}

// --- The way out ---

void DungeonRun::ForceExitDungeon() {
    isExitWanted = true;
    if (IsFighting()) Lose();
    if (stage != Stage::Paying) Exit();
}

void DungeonRun::Exit() {
    StopAllRoutines();
    ChangeGameModeToDefault();
}

// --- Dungeons with levels ---

LevelDungeonRun::LevelDungeonRun(const LevelDungeonSO& dungeon)
    : DungeonRun(dungeon), level(GetDungeonInstance(dungeon).GetSelectedLevel()) {}

ResourceAmount LevelDungeonRun::GetReward() const {
    return GetLevelReward(static_cast<const LevelDungeonSO&>(GetDungeon()), level);
}

void LevelDungeonRun::Win(float secondsToPrize) {
    if (!IsFighting()) return;
    Earn();
    Report("COMPLETE", GetDungeonInstance(GetDungeon()).GetRecord() + 1);
    Singleton<TarselTimeStopper>::get()->StopGameMotion();
    OnWon.Raise();
    StartRoutine(DungeonCompletedSequence(secondsToPrize));
}

// Pays the table's amount before asking the server, which may answer late or never. If the server's amount is
// different, the payment is corrected.
Routine LevelDungeonRun::DungeonCompletedSequence(float secondsToPrize) {
    const double prizeAt = Now().realTime + secondsToPrize;
    const ResourceAmount booked = GetReward();
    AddResource(booked);
    GetDungeonInstance(GetDungeon()).ClearSelectedLevel();
    SubstractKey();
    ForceSaveAll();

    co_await FetchReward();
    const ResourceAmount reward = GetReward();
    if (reward.amountInteger != booked.amountInteger ||
        reward.amountIdleNumber.CompareTo(booked.amountIdleNumber) != 0) {
        SubstractResources(booked);
        AddResource(reward);
        ForceSaveAll();
    }
    co_await WaitForPrize(prizeAt);
    ShowRewardsObtained({reward}, fmt::format("{} {} cleared!", GetDungeon().dungeonName, level + 1));
    OnOkButtonPressed().Add(*this, [this] { Exit(); });
}

void LevelDungeonRun::EndFight() {
    Lose();
    Report("FAIL", GetDungeonInstance(GetDungeon()).GetRecord() + 1);
    PlayOneShotHigh(defeatFanfare);
    StartRoutine(LeaveDefeated());
}

Routine LevelDungeonRun::LeaveDefeated() {
    co_await Frames(1);
    if (!IsGameRunning()) co_await Until(IsGameRunning);
    co_await PlayerDeadTransitionSequence();
    Exit();
}
