#include "startup/scenes/scene_helpers.h"

#include "startup/scenes/scenes_manager.h"

// --- One scene beside the others ---

Routine LoadAdditiveSceneUtility::LoadSoon() {
    co_await Frames(2);
    if (loadOnStart) LoadScene({});
}

void LoadAdditiveSceneUtility::LoadScene(GameSceneSO* scene, Action finalAction) {
    targetScene = scene;
    LoadScene(std::move(finalAction));
}

void LoadAdditiveSceneUtility::LoadScene(Action onSceneLoaded) {
    StartRoutine(CallWhenDone(::LoadScene(targetScene->GetSceneName()), std::move(onSceneLoaded)));
}

void LoadAdditiveSceneUtility::LoadSceneNotActivate(GameSceneSO* scene, Action finalAction) {
    StartRoutine(LoadSceneNotActivateSequence(scene, std::move(finalAction)));
}

Routine LoadAdditiveSceneUtility::LoadSceneNotActivateSequence(GameSceneSO* scene, Action finalAction) {
    constexpr float prepared = 0.8f;
    targetScene = scene;
    const SceneHandle loading = _currentAsyncOperation = LoadSceneHeld(scene->GetSceneName());
    co_await Until([loading] { return loading->progress >= prepared; });
    if (finalAction) finalAction();
}

void LoadAdditiveSceneUtility::ActivateScene() {
    if (_currentAsyncOperation) _currentAsyncOperation->held = false;
}

void LoadAdditiveSceneUtility::UnloadScene(GameSceneSO* scene, Action onFinish) {
    const std::string& name = (scene ? scene : targetScene)->GetSceneName();
    if (!IsSceneLoaded(name) || IsActiveScene()) return;
    StartRoutine(CallWhenDone(::UnloadScene(name), std::move(onFinish)));
}

Routine LoadAdditiveSceneUtility::CallWhenDone(SceneHandle work, Action action) {
    co_await work->done;
    if (action) action();
}

bool LoadAdditiveSceneUtility::IsActiveScene() const {
    return targetScene && ScenesManager::IsSceneActive(targetScene);
}

void LoadAdditiveSceneUtility::SetAsMainScene() { ScenesManager::SetMainScene(targetScene); }

// --- One scene instead of the others ---

void LoadSceneUtility::LoadScene() {
    if (!ScenesManager::IsSceneLoaded(targetScene)) LoadSceneAlone(targetScene->GetSceneName());
}

// --- Hiding objects behind a temporary scene ---

void ActivationSceneHelper::Enabled() {
    onLoadTemporal->genericEvent.Add(*this, &ActivationSceneHelper::DeactivateCurrentScene);
    onUnlodTemporal->genericEvent.Remove(*this, &ActivationSceneHelper::ActivateCurrentScene);
    onUnlodTemporal->genericEvent.Add(*this, &ActivationSceneHelper::ActivateCurrentScene);
}

// Keeps listening for the end of the temporary scene, because its own object may be one of those to show
// again.
void ActivationSceneHelper::Disabled() {
    onLoadTemporal->genericEvent.Remove(*this, &ActivationSceneHelper::DeactivateCurrentScene);
}

void ActivationSceneHelper::SetAll(bool active) {
    for (const Ref<Object>& object : objectsToActivate) {
        if (object) object->SetActive(active);
    }
}
