#pragma once

#include "battle/campaign/boss_transition_ui.h"
#include "battle/campaign/boss_transition_ui_v2.h"
#include "engine/interface/build.h"
#include "engine/objects/event.h"
#include "engine/objects/tween.h"
#include "records/battle/campaign.h"

class BossButtonEffects;
class WaveStrip;

// The strip above the fight. Below the name of the place it shows one of four faces: the waves of the stage,
// the time left for the boss, the button that tries a lost boss again, or the countdown of a side mode.
class GlobalLevelTimelineUIManager : public Component {
public:
    Ref<BossTransitionUI> bossTransitionUI;
    Ref<BossTransitionUIV2> greatBossTransitionUI;  // for the last boss of a round; may be none
    float secondsToDefeatBoss = 30;
    Button* buttonRetryBoss = nullptr;           // lessons may hold it back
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
    // Also his banner, which would let him come.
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
    Object* bossTimerHandle = nullptr;  // of the clock

    Object* bossPanel = nullptr;
    Group* bossPanelTouches = nullptr;  // none while the button is on its way
    BossButtonEffects* bossButtonEffects = nullptr;
    Object* infiniteCycleCircle = nullptr;  // the waves come round and round
    Object* timerBossHelper = nullptr;      // says what the button does

    Object* lateralTimer = nullptr;
    Label* lateralTimerText = nullptr;

    Tween timerFill, timerHand;
    RoutineHandle lateralTimeLine;
};

// What the rest of the game calls and hears of the strip.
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

    // For side modes.
    void SetLateralTimer(int seconds) { GlobalLevelTimelineUIManager->SetLateralTimer(seconds); }
    void StopLateralTimer() { GlobalLevelTimelineUIManager->StopLateralTimer(); }
    void SHideLateralTimer() { GlobalLevelTimelineUIManager->HideLateralTimer(); }
    void HideDifficultyPanel() { GlobalLevelTimelineUIManager->HideDifficultyPanel(); }

private:
    void StopTheFight();
};

inline GlobalLevelTimelineManager& GetTimeline() { return *Singleton<GlobalLevelTimelineManager>::get(); }

// The strip with the boss banners. It needs no campaign.
void BuildTimeline();
