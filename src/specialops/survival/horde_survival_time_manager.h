#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"

// The countdown of a survival run, in whole seconds. It triggers cards and waves, and announces the minutes.
// It stops whenever the run's timers do.
class HordeSurvivalTimeManager : public Component {
public:
    int currentPlaytime = 0;  // seconds left until the boss
    int timeTillNextDecision = 0, decisionPeriod = 0;
    bool timeEnded = false;

    Event<> OnDecisionCall, OnNextWaveCall, OnMinutePassed;

    void Wake() override;
    void StartTimer();
    void RestartDecisionTimer(int seconds);

private:
    Routine StartTimerSequence();
    void CheckTimeLeftPanelSpawn();

    RoutineHandle timersCoroutine;
};
