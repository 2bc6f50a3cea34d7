#include "battle/campaign/save_after_stage.h"

#include "battle/campaign/global_level_manager.h"
#include "engine/objects/create_manager.h"
#include "records/player/player.h"
#include "startup/saving/persistency_manager.h"

namespace {

constexpr float secondsToSave = 1.5f;  // stages won in quick succession are saved only once

class SaveAfterStage : public Component {
public:
    void Start() override {
        Singleton<GlobalLevelManager>::get()->OnStageCleared.Add(*this, &SaveAfterStage::SaveSoon);
    }

private:
    void SaveSoon() {
        if (GetPlayerData()->globalLevelProgression.currentStage == 1)
            return;  // a new round waits for the regular save
        SaveAllCoroutine.Stop();
        SaveAllCoroutine = StartRoutine(TryForceSaveAll());
    }
    Routine TryForceSaveAll() {
        co_await Seconds(secondsToSave);
        ForceSaveAll();
    }

    RoutineHandle SaveAllCoroutine;
};

}  // namespace

void BuildSaveAfterStage() { CreateManager<SaveAfterStage>("Save after stage"); }
