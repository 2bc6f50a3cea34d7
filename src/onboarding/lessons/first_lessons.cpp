// Early lessons in the campaign: the captain's greeting, the first mission, the first upgrades, the first
// lost boss, and double speed.

#include "battle/campaign/defeat_messages_manager.h"
#include "battle/campaign/global_level_timeline_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/player_battle_manager.h"
#include "characters/player_character_gear_manager.h"
#include "engine/content/named_asset.h"
#include "engine/interface/controls.h"
#include "framework/game_speed.h"
#include "liveops/doublespeed/time_acceleration_manager.h"
#include "onboarding/lessons/funel_implementation.h"
#include "onboarding/lessons/funel_manager.h"
#include "onboarding/lessons/funel_ui_controller.h"
#include "onboarding/lessons/landing_gameplay_limiter_action.h"
#include "onboarding/story/first_battle_props.h"
#include "records/characters/alternative_cast.h"
#include "records/liveops/quests.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "stats/owned_effects_manager.h"
#include "stats/player_statistics_upgrade_manager.h"
#include "visuals/player_animation_executor.h"
#include "widgets/simple_panel.h"

namespace {

using enum Speaker;
using ModularGrannyEnabler::GetGrannyStatus;

const NamedAsset<StatisticSO> atk("attack");

const GameplayQuestInstance& GetFirstMission() {
    return *GetPlayerData()->questConfiguration.instances.front();
}

class FunelUnit_FirstDialogue : public FunelImplementation {
    bool MayFightGoOn() const override { return false; }  // the first zombies come after it

    Routine FunelSequence() override {
        const bool isGranny = GetGrannyStatus();
        Runner().HoldScreen();
        auto& helicopter = *Singleton<InitialHelicopterAction>::get();
        auto& baby = *Singleton<InitialBabyAction>::get();
        if (isGranny) {
            baby.babyStrollerGroup->SetActive(true);
            // The grandmother expects no fight yet, so hide her weapon.
            PlayerBattleManager::GetSoldier()->WeaponSpawnPoint->SetActive(false);
            GetNewCharacter(ModularGrannyEnabler::GetGrannyCharacterUnit());
        } else {
            helicopter.ShowHelicopter();
        }
        OnRecalculateTotalPower().Raise();
        co_await Seconds(1.25f);  // while the clouds part
        Singleton<LandingGameplayLimiterAction>::get()->OpenGate();
        co_await Seconds(LandingGameplayLimiterAction::openingSeconds);

        BeginLine(isGranny ? HappyGrandma : Captain,
                  "Buckle up, Soldier! A horde of zombies is approaching your location.",
                  "What a nice day, <br>nothing could go wrong.");
        PlayerAnimationExecutor& soldier = *PlayerBattleManager::GetSoldier()->PlayerAnimationExecutor;
        if (isGranny) {
            co_await Seconds(0.5f);
            soldier.currentMovementType = "Unarmed";
            soldier.CustomAnim("Granny/ANIM_Unarmed_Idle_Granny", Play::Looped);
        }
        co_await WaitForTap();

        baby.StartRoutine(baby.StartNuke());
        co_await Seconds(1.5f);
        baby.StartRoutine(baby.StartBabyStroller());
        BeginLine(isGranny ? Grandgirl : Captain,
                  "Kill them all! And make sure they stay that way, understood?",
                  "Waaah waaah waaaaaah!   <size=50><sprite=lessons/crying></size>");
        co_await WaitForTap(2.5f);
        if (!isGranny) helicopter.StartHelicopter();
    }

    // The grandmother gets her weapon back, however the lesson ends.
    void Finished() override {
        if (!GetGrannyStatus()) return;
        AllyController& grandmother = *PlayerBattleManager::GetSoldier();
        grandmother.WeaponSpawnPoint->SetActive(true);
        grandmother.UpdateHelmet();
    }
};

class FunelUnit_FirstQuest : public FunelImplementation {
    bool MeetConditions() const override {
        return GetFirstMission().IsCompleted && !GetFirstMission().IsClaimed;
    }

    Routine FunelSequence() override {
        return PressUntil("Mission/Claim", [] { return GetFirstMission().IsClaimed; });
    }
};

class FunelUnit_FirstATKImproves : public FunelImplementation {
    static constexpr int desiredLevels = 2;

    bool MeetConditions() const override { return GetFirstMission().IsClaimed; }

    Routine FunelSequence() override {
        const Speaker speaker = GetGrannyStatus() ? Grandma : Captain;
        co_await Pause(0.75f);  // until the mission's gold has arrived
        co_await Say(speaker, "More of those rotten corpses are coming!",
                     "Oh, poor you! Come to grandma hungry things! Gonna give you some cookies!");
        co_await Say(speaker, "Apply Upgrades and Level Up your game now!",
                     "Let's apply Upgrades and Level Up, I'm only warming up son!");

        const StatisticInstance& attack = *GetPlayerData()->GetStatistic(atk);
        const auto& shop = *Singleton<PlayerStatisticsUpgradeManager>::get();
        for (const int goal = attack.level + desiredLevels; attack.level < goal && shop.CanAfford(attack);) {
            co_await PressUntil(atk->nameStatistic + " upgrade",
                                [&attack, before = attack.level] { return attack.level > before; });
        }
        co_await Pause(0.5f);
        co_await Show("Mission/Claim", 0.75f);
    }
};

// Explains the button for fighting a boss again, so it waits for a defeat after which this button is shown.
class FunelUnit_FirstDeath : public FunelImplementation {
    static constexpr float longestDefeat = 8, longestReading = 8;

    void Start() override {
        if (AllyController* soldier = PlayerBattleManager::GetSoldier())
            soldier->OnBattleUnitDead.Add(*this, [this](BattleUnitController&) { Arm(); });
        if (auto* timeline = Singleton<GlobalLevelTimelineManager>::get())
            timeline->OnTimerBossFinished.Add(*this, &FunelUnit_FirstDeath::Arm);
    }

    void Arm() {
        if (!PlayerBattleManager::GetPosition()->IsAtBoss()) return;
        conditionsMet = true;
        if (!beginning.IsRunning()) beginning = StartRoutine(BeginWhenHeIsFree());
    }

    // The soldier may also fall while the player is summoning or buying. The lesson does not interrupt that.
    static bool IsBusy() { return IsAnyTabOpen() || (IsAnyWindowOpen() && !IsScreenOpen("Defeat")); }
    Routine BeginWhenHeIsFree() {
        co_await Until(std::not_fn(IsBusy));
        Runner().CheckFunelsToShow();
    }

    bool MeetConditions() const override { return conditionsMet && !IsBusy(); }
    bool MayFightGoOn() const override { return false; }  // it could bring the next defeat, with its tips

    Routine FunelSequence() override {
        // Lets the defeat run its course and show its tips. If it came during another lesson, opens the tips.
        const auto areTipsOpen = [] { return IsScreenOpen("Defeat"); };
        Singleton<DefeatMessagesManager>::get()->DefeatMessagesUI->canReapearTipsPanel = true;
        co_await WaitAtMost(longestDefeat, IsGameRunning);
        co_await WaitAtMost(1, areTipsOpen);
        OpenScreen("Defeat");

        Runner().HideFunelMode();
        co_await WaitAtMost(longestReading, std::not_fn(areTipsOpen));
        if (areTipsOpen()) co_return;

        co_await Pause(0.5f);
        co_await WaitAtMost(2, [] { return FindShown("Lost boss") != nullptr; });
        co_await SayAbout(
            "Lost boss", Captain,
            "Press here and try again with that big fellow. But get upgrades first, it's tough as "
            "a nut.");
        co_await Show("Lost boss", 1.5f);
        co_await SayAbout("Lost boss", Captain, "Once you're ready and strong, try this!");
    }

    bool conditionsMet = false;
    RoutineHandle beginning;
};

// While this lesson runs, double speed is free: the button does not ask for a video.
class FunelUnit_SpeedX2 : public FunelImplementation {
    bool IsGoalReached() const override { return TimeAccelerationManager::IsAccelerating(); }

    Routine FunelSequence() override {
        Runner().HideFunelMode();
        co_await Seconds(2);  // so that the player sees how slow the fight is
        if (IsGoalReached()) co_return;
        co_await Say(Captain,
                     "You're being slow, soldier. There are too many zombies, you need to sweep them faster!",
                     "You're being slow! There are too many, you need to sweep them faster!");
        FunelManager::CloseAllPanels();
        co_await PressUntil("Double speed", TimeAccelerationManager::IsAccelerating);
    }
};

const RegisteredLesson<FunelUnit_FirstDialogue> firstDialogue("FirstDialogue");
const RegisteredLesson<FunelUnit_FirstQuest> firstQuest("FirstQuest");
const RegisteredLesson<FunelUnit_FirstATKImproves> firstAttack("FirstATKImproves");
const RegisteredLesson<FunelUnit_FirstDeath> firstDeath("FirstDeath");
const RegisteredLesson<FunelUnit_SpeedX2> speed("SpeedX2");

}  // namespace
