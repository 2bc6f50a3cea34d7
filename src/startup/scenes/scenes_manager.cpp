#include "startup/scenes/scenes_manager.h"

#include "engine/content/named_asset.h"
#include "platform/log.h"
#include "widgets/fader_controller.h"

namespace {

const NamedAsset<GameSceneSO> mainGameplay("MainGameplay");
const NamedAsset<GameSceneEventSO> loadChannel("loadScene");
const NamedAsset<GameSceneEventSO> loadTemporalChannel("loadSceneTemporal");
const NamedAsset<GameSceneEventSO> unloadTemporalChannel("unloadSceneTemporal");
const NamedAsset<EmptyEventSO> restartChannel("restartScene");
const NamedAsset<GameSceneEventSO> loadedChannel("onSceneLoaded");
const NamedAsset<GameSceneEventSO> unloadedChannel("onSceneUnloaded");

}  // namespace

void ScenesManager::Wake() {
    loadAdditiveSceneUtility = &GetObject().Add<LoadAdditiveSceneUtility>();
    mainGameScene = mainGameplay;
    loadScene = loadChannel;
    loadSceneTemporal = loadTemporalChannel;
    unloadSceneTemporal = unloadTemporalChannel;
    restartScene = restartChannel;
    onSceneLoaded = loadedChannel;
    onSceneUnloaded = unloadedChannel;
}

void ScenesManager::Enabled() {
    loadScene->genericEvent.Add(*this, &ScenesManager::LoadSceneWithFade);
    loadSceneTemporal->genericEvent.Add(*this, &ScenesManager::LoadSceneTemporalWithFade);
    unloadSceneTemporal->genericEvent.Add(*this, &ScenesManager::UnloadTemporalSceneWithFade);
    restartScene->emptyEvent.Add(*this, &ScenesManager::RestartScene);
}

void ScenesManager::Disabled() {
    loadScene->genericEvent.Remove(*this, &ScenesManager::LoadSceneWithFade);
    loadSceneTemporal->genericEvent.Remove(*this, &ScenesManager::LoadSceneTemporalWithFade);
    unloadSceneTemporal->genericEvent.Remove(*this, &ScenesManager::UnloadTemporalSceneWithFade);
    restartScene->emptyEvent.Remove(*this, &ScenesManager::RestartScene);
}

// --- Behind the fader ---

void ScenesManager::LoadSceneWithFade(GameSceneSO* scene) {
    StartRoutine(FadeAfterTwoFrames(fadeTime, [this, scene] {
        OnPreloadScene.Raise();
        LoadScene(scene, [this] { StartRoutine(FadeAfterTwoFrames(fadeTime, {})); });
    }));
}

void ScenesManager::LoadSceneTemporalWithFade(GameSceneSO* scene) {
    LogInfo("Loading temporal.  " + scene->GetSceneName());
    StartRoutine(FadeAfterTwoFrames(fadeTimeTemporal, [this, scene] {
        OnPreloadScene.Raise();
        LoadTemporalScene(scene, [this] { FadeOut(fadeTimeTemporal); });
    }));
}

void ScenesManager::UnloadTemporalSceneWithFade(GameSceneSO* scene) {
    LogInfo("Unloading tempral game Scene" + scene->GetSceneName());
    FadeIn(fadeTimeTemporal,
           [this, scene] { UnloadTemporalScene(scene, [this] { FadeOut(fadeTimeTemporal); }); });
}

void ScenesManager::RestartScene() {
    FadeIn(fadeTimeTemporal, [this] {
        if (const Scene* active = GetActiveScene()) LoadSceneAlone(active->name);
        FadeOut(fadeTimeTemporal);
    });
}

// Covers the screen and then calls `covered`. Without `covered`, uncovers the screen.
Routine ScenesManager::FadeAfterTwoFrames(float seconds, Action covered) {
    co_await Frames(2);
    if (covered) {
        FadeIn(seconds, covered);
    } else {
        FadeOut(seconds);
    }
}

// Without a fader, the scene changes immediately.
void ScenesManager::FadeIn(float seconds, Action covered) {
    FaderController* fader = Singleton<FaderController>::get();
    if (fader) {
        fader->FadeIn(seconds, covered);
    } else {
        covered();
    }
}

void ScenesManager::FadeOut(float seconds) {
    if (FaderController* fader = Singleton<FaderController>::get()) fader->FadeOut(seconds);
}

// --- The changes themselves ---

void ScenesManager::LoadScene(GameSceneSO* scene, Action onEnd) {
    LoadSceneAdditive(scene, [this, scene, onEnd] {
        SetMainScene(scene);
        // If the scene is gone, the game was restarted while it loaded.
        if (IsSceneLoaded(scene)) UnloadAllScenesExcept(scene);
        if (onEnd) onEnd();
    });
}

void ScenesManager::LoadSceneAdditive(GameSceneSO* scene, Action onLoaded) {
    currentGameScene = scene;
    loadAdditiveSceneUtility->LoadScene(scene, [this, scene, onLoaded] {
        if (onLoaded) onLoaded();
        onSceneLoaded->RaiseEvent(scene);
    });
}

void ScenesManager::LoadTemporalScene(GameSceneSO* scene, Action onFinish) {
    previousGamescene = currentGameScene;
    LoadSceneAdditive(scene, [scene, onFinish] {
        SetMainScene(scene);
        if (onFinish) onFinish();
    });
}

void ScenesManager::UnloadTemporalScene(GameSceneSO* scene, Action fadeoutCallback) {
    if (!previousGamescene) {
        LoadScene(mainGameScene, fadeoutCallback);
        return;
    }
    // The next temporary scene must lead back to this scene, not to the one that is closing.
    currentGameScene = previousGamescene;
    SetMainScene(previousGamescene);
    UnloadScene(scene, fadeoutCallback);
}

void ScenesManager::UnloadScene(GameSceneSO* scene, Action onSceneUnloaded) {
    StartRoutine(Unload(scene, onSceneUnloaded));
}

Routine ScenesManager::Unload(GameSceneSO* scene, Action onUnloaded) {
    const SceneHandle unloading = ::UnloadScene(scene->GetSceneName());
    if (!onUnloaded) co_return;
    co_await unloading->done;
    onUnloaded();
    onSceneUnloaded->RaiseEvent(nullptr);
}

void ScenesManager::UnloadAllScenesExcept(const std::string& sceneName) {
    for (const Scene* scene : GetLoadedScenes()) {
        if (scene->name != sceneName) ::UnloadScene(scene->name);
    }
}

bool ScenesManager::IsSceneLoaded(const GameSceneSO* scene) { return ::IsSceneLoaded(scene->GetSceneName()); }

bool ScenesManager::IsSceneActive(const GameSceneSO* scene) {
    const Scene* active = GetActiveScene();
    return active && active->name == scene->GetSceneName();
}

void ScenesManager::SetMainScene(const GameSceneSO* scene) {
    for (Scene* loaded : GetLoadedScenes()) {
        if (loaded->name == scene->GetSceneName()) SetActiveScene(*loaded);
    }
}
