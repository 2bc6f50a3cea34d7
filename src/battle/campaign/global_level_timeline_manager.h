#pragma once

#include "battle/campaign/boss_transition_ui.h"
#include "battle/campaign/boss_transition_ui_v2.h"
#include "engine/interface/build.h"
#include "engine/objects/event.h"
#include "engine/objects/tween.h"
#include "records/battle/campaign.h"

class BossButtonEffects;
class WaveStrip;

// The strip above the fight. Below the name of the stage, it shows the waves, the time left for the boss, the
// button that retries a lost boss, or the countdown of a side mode.
class GlobalLevelTimelineUIManager : public Component {
public:
    Ref<BossTransitionUI> bossTransitionUI;
    Ref<BossTransitionUIV2> greatBossTransitionUI;  // for the last boss of a round
    float secondsToDefeatBoss = 30;
    Button* buttonRetryBoss = nullptr;
    Object* buttonProgressionrewards = nullptr;  // the place beside the name, for the reward track's button

    Event<> OnRetryBossClicked;
    Event<> OnBossTransitionFinished;
    Event<> OnTimerBossFinished;
    Event<> OnTimerLateralFinished;

    void Wake() override;
    void Start() override;
    void Update() override;

    void UpdateLevelProgressionUI(const GlobalLevelProgression& position, bool fightingBoss);

    void SetTimelinePanel();
    void SetTimelineWave(int wave);

    void SetBossTransition();
    void StartBossTimer();
    void EndBossTimer();
    // Ends the boss's timer, and cancels his banner, which would otherwise spawn him at its end.
    void CancelBoss();

    void SetBossPanel();

    void SetLateralTimer(int seconds);
    void StopLateralTimer() { lateralTimeLine.Stop(); }
    void HideLateralTimer();
    void HideDifficultyPanel();

private:
    void BuildBossTimer();
    void BuildRetryButton();
    void BuildLateralTimer();
    float MeasureName() const;

    void RunBossTimer();
    Routine CheckTimeScaleVariation();
    Routine CheckTimeStopForFunnel();
    Routine TickAtTheEnd();
    Routine LateralTimerSequence(int seconds);
    void SwellRetryButton();

    Label* textDifficulty = nullptr;  // "NORMAL 3-7"
    WaveStrip* timelineBar = nullptr;

    Object* timerBossBar = nullptr;
    Slider* timerBossBarFill = nullptr;
    Object* bossTimerHandle = nullptr;  // the clock's hand

    Object* bossPanel = nullptr;
    Group* bossPanelTouches = nullptr;  // lets touches through while the button moves
    BossButtonEffects* bossButtonEffects = nullptr;
    Object* infiniteCycleCircle = nullptr;  // shows that the same wave repeats
    Object* timerBossHelper = nullptr;      // says what the button does

    Object* lateralTimer = nullptr;
    Label* lateralTimerText = nullptr;

    Tween timerFill, timerHand;
    RoutineHandle lateralTimeLine;
};

// The functions and events of the strip, for the rest of the game.
class GlobalLevelTimelineManager : public Component {
public:
    Ref<class GlobalLevelTimelineUIManager> GlobalLevelTimelineUIManager;

    Event<> OnRetryBossClicked;
    Event<> OnBossTransitionFinished;
    Event<> OnTimerBossFinished;
    Event<> OnTimerLateralFinished;

    void Start() override;

    void UpdateLevelProgressionUI(const GlobalLevelProgression& position, bool fightingBoss) {
        GlobalLevelTimelineUIManager->UpdateLevelProgressionUI(position, fightingBoss);
    }
    void SetTimelinePanel() { GlobalLevelTimelineUIManager->SetTimelinePanel(); }
    void SetBossTransition() { GlobalLevelTimelineUIManager->SetBossTransition(); }
    void EndBossTimer() { GlobalLevelTimelineUIManager->EndBossTimer(); }
    void CancelBoss() { GlobalLevelTimelineUIManager->CancelBoss(); }
    void SetBossPanel() { GlobalLevelTimelineUIManager->SetBossPanel(); }
    void InvokeRetryBoss() { OnRetryBossClicked.Raise(); }

    // For side modes, which show a countdown in place of the campaign's waves.
    void SetLateralTimer(int seconds) { GlobalLevelTimelineUIManager->SetLateralTimer(seconds); }
    void StopLateralTimer() { GlobalLevelTimelineUIManager->StopLateralTimer(); }
    void SHideLateralTimer() { GlobalLevelTimelineUIManager->HideLateralTimer(); }
    void HideDifficultyPanel() { GlobalLevelTimelineUIManager->HideDifficultyPanel(); }

private:
    void StopTheFight();
};

inline GlobalLevelTimelineManager& GetTimeline() { return *Singleton<GlobalLevelTimelineManager>::get(); }

// Builds the strip with the boss banners. It works without the campaign.
void BuildTimeline();
