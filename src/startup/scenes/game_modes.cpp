#include "startup/scenes/game_modes.h"

#include <utility>

#include "engine/content/named_asset.h"
#include "engine/objects/scenes.h"
#include "framework/game_speed.h"
#include "startup/saving/persistency_manager.h"
#include "startup/scenes/scenes_manager.h"
#include "widgets/audio_manager.h"
#include "widgets/fader_controller.h"

namespace {

const NamedAsset<GameSceneEventSO> loadScene("loadScene");
constexpr float fadeSeconds = 0.1f;
constexpr float musicFadeSeconds = 0.3f;

const NamedAsset<GameModeSO> mainMode("MainMode");

}  // namespace

void GlobalGameModeManager::Wake() { currentGameModeSO = mainMode; }

void GlobalGameModeManager::Start() {
    if (loadingScreen) loadingScreen->Hide();
    if (auto* saves = PersistencyManager::get()) {
        saves->OnSaveCompleted.Add(*this, &GlobalGameModeManager::SaveCompleted);
    }
}

void GlobalGameModeManager::LoadGameMode(GameModeSO* newGameModeSO) {
    if (std::exchange(isChanging, true)) return;
    ForceSaveAll();
    const auto covered = [this, newGameModeSO] { StartRoutine(UnloadLoadGameModeSequence(newGameModeSO)); };
    if (auto* fader = Singleton<FaderController>::get()) {
        fader->FadeIn(fadeSeconds, covered);
    } else {
        covered();
    }
}

Routine GlobalGameModeManager::UnloadLoadGameModeSequence(GameModeSO* newGameModeSO) {
    if (loadingScreen) loadingScreen->InstantShow();
    if (auto* fader = Singleton<FaderController>::get()) fader->FadeOut(fadeSeconds);
    if (auto* audio = Singleton<AudioManager>::get()) {
        audio->StopSounds();
        audio->StopMusic(musicFadeSeconds);
    }
    co_await Seconds(musicFadeSeconds);
    // If no save is running and none may start, do not wait for one.
    co_await Until([this] {
        const auto* saves = PersistencyManager::get();
        return IsSaveCompleted || !saves || !(saves->allowSave || saves->IsSaving());
    });
    IsSaveCompleted = false;

    if (currentGameModeSO != newGameModeSO) {
        SceneHandle lastUnload;
        const auto& scenes = currentGameModeSO->GameSceneList();
        for (auto scene = scenes.rbegin(); scene != scenes.rend(); ++scene) {
            if (ScenesManager::IsSceneLoaded(*scene)) lastUnload = UnloadScene((*scene)->GetSceneName());
        }
        if (lastUnload) co_await lastUnload->done;
    }
    currentGameModeSO = newGameModeSO;
    // After a server error, the player may have restarted the game during the change. Then this mode must not
    // load.
    if (!IsSceneLoaded("Loading")) LoadGameMode();
    co_await Frames(2);  // until the new mode is running behind the loading picture
    isChanging = false;
    if (loadingScreen) loadingScreen->Hide();
}

void GlobalGameModeManager::LoadGameMode() {
    for (const GameSceneSO* scene : currentGameModeSO->GameSceneList()) LoadScene(scene->GetSceneName());
    if (loadingScreen && !isChanging) loadingScreen->Hide();
}

void ChangeGameMode(GameModeSO* newTargetGameMode) {
    if (auto* modes = Singleton<GlobalGameModeManager>::get()) modes->LoadGameMode(newTargetGameMode);
    // Resume immediately, while the screen is still fading: nothing in the old mode may stay paused forever.
    if (auto* motion = Singleton<TarselTimeStopper>::get()) motion->ResumeGameMotion();
}

void ChangeGameModeToDefault() { ChangeGameMode(mainMode); }

bool IsInSideMode() {
    const auto* modes = Singleton<GlobalGameModeManager>::get();
    return modes && modes->currentGameModeSO != mainMode;
}

bool IsChangingGameMode() {
    const auto* modes = Singleton<GlobalGameModeManager>::get();
    return modes && modes->isChanging;
}

bool IsLoadingPictureSeen() {
    const auto* fader = Singleton<FaderController>::get();
    const auto* modes = Singleton<GlobalGameModeManager>::get();
    return (fader && fader->canvasGroup->alpha > 0) ||
           (modes && modes->loadingScreen &&
            modes->loadingScreen->GetState() != ViewContainer::State::Hidden);
}

void LoadComicFromSpecialOps(GameSceneSO* comicScene) {
    ForceSaveAll();
    if (auto* modes = Singleton<GlobalGameModeManager>::get()) modes->currentGameModeSO = mainMode;
    loadScene->RaiseEvent(comicScene);
}
