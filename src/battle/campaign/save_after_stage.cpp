#include "battle/campaign/save_after_stage.h"

#include "battle/campaign/global_level_manager.h"
#include "records/player/player.h"
#include "startup/saving/persistency_manager.h"

void SaveAfterStage::Start() {
    if (auto* campaign = Singleton<GlobalLevelManager>::get()) {
        campaign->OnStageCleared.Add(*this, &SaveAfterStage::SaveSoon);
    }
}

void SaveAfterStage::SaveSoon() {
    if (GetPlayerData()->globalLevelProgression.currentStage == 1)
        return;  // a new round is left to the timer
    SaveAllCoroutine.Stop();
    SaveAllCoroutine = StartRoutine(TryForceSaveAll());
}

Routine SaveAfterStage::TryForceSaveAll() {
    co_await Seconds(1.5f);
    ForceSaveAll();
}
