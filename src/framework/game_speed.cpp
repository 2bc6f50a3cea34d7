#include "framework/game_speed.h"

float GetTarselTimeScale() {
    const auto* manager = Singleton<TarselTimeScaleManager>::get();
    return manager ? manager->GetTarselTimeScale() : 1;
}

void TarselTimeStopper::StopGameMotion() {
    isGameRunning = false;
    OnTimeStop.Raise();
}

void TarselTimeStopper::ResumeGameMotion() {
    isGameRunning = true;
    OnTimeResume.Raise();
}

bool IsGameRunning() {
    const auto* stopper = Singleton<TarselTimeStopper>::get();
    return !stopper || stopper->IsGameRunning();
}
