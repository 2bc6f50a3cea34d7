#include "startup/loading/start_loading_sequence.h"

#include "engine/content/named_asset.h"
#include "engine/figures/figure_model.h"
#include "engine/objects/scenes.h"
#include "platform/preferences.h"
#include "records/visuals/skins.h"
#include "savecodec/optimized_persistence_manager.h"
#include "startup/loading/company_logos_sequence_action.h"
#include "startup/loading/gameplay_start.h"
#include "startup/loading/loading_sounds.h"
#include "startup/saving/persistency_manager.h"
#include "startup/scenes/game_modes.h"

namespace {

const NamedAsset<GameSceneEventSO> loadScene("loadScene");
const NamedAsset<GameSceneSO> prologueScene("Prologue");

// The prologue ends by saving a beginner's state. So players who have already made progress, perhaps on
// another device, never see it.
bool IsPrologueDue() { return preferences::Has(PersistencyManager::prologueDue) && HasNothingYet(); }

}  // namespace

Routine StartLoadingSequence::LoadAdditivePersistentManagersLoader() {
    co_await LoadScene("PersistentManagersLoader")->done;
    co_await Frames(1);
    StartRoutine(SequenceLoaoding());
}

Routine StartLoadingSequence::SequenceLoaoding() {
    co_await Until([this] {
        const auto* codec = Singleton<OptimizedPersistenceManager>::get();
        return codec && codec->firstTimeDataLoaded && companyLogos->logosFinished;
    });
    LoadNextScene();
    StopAllRoutines();  // including a second copy of this one, left by a restart of the checks
}

void StartLoadingSequence::LoadNextScene() {
    if (auto* modes = Singleton<GlobalGameModeManager>::get(); modes && modes->loadingScreen) {
        modes->loadingScreen->Show();
    }
    // Reads the figures of all zombies now, because reading a boss's figure later would hold up the fight.
    for (const auto* skin : AllAssets<ModularZombieSkinSO>()) FindFigureModel(skin->figure);
    FadeLoadingMusic();
    loadScene->RaiseEvent(IsPrologueDue() ? prologueScene : gameplayScene);
}
