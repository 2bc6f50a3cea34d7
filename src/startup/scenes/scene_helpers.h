#pragma once

#include <functional>

#include "engine/objects/scenes.h"
#include "records/startup/game_scenes.h"

// Small components with which a scene can load, show and hide others.

// Loads a scene in addition to the open ones, either immediately or when `ActivateScene` is called.
class LoadAdditiveSceneUtility : public Component {
public:
    using Action = std::function<void()>;  // may be empty

    GameSceneSO* targetScene = nullptr;
    bool loadOnStart = false;

    void Start() override { StartRoutine(LoadSoon()); }

    void LoadScene(GameSceneSO* scene, Action finalAction);
    void LoadScene(Action onSceneLoaded);
    // Calls `finalAction` before the scene is built. `ActivateScene` then builds it.
    void LoadSceneNotActivate(GameSceneSO* scene, Action finalAction);
    void ActivateScene();
    // Unloads the scene, or the target if `scene` is null. Does nothing while the target is the active scene.
    void UnloadScene(GameSceneSO* scene, Action onFinish);

    bool IsActiveScene() const;
    void SetAsMainScene();
    static bool CheckSceneIsLoaded(const std::string& sceneName) { return IsSceneLoaded(sceneName); }

private:
    Routine LoadSoon();
    Routine LoadSceneNotActivateSequence(GameSceneSO* scene, Action finalAction);
    Routine CallWhenDone(SceneHandle work, Action action);

    SceneHandle _currentAsyncOperation;  // the load that is held back
};

// No feature uses the three classes below yet: `ChangeGameMode` (game_modes.h) changes the scenes.

// Closes all scenes and opens the target, unless that is already open.
class LoadSceneUtility : public Component {
public:
    GameSceneSO* targetScene = nullptr;
    void LoadScene();
};

// For buttons: opens a scene by raising one of the events that the ScenesManager listens to.
class GoToSceneHelper : public Component {
public:
    GameSceneSO* _targetScene = nullptr;
    GameSceneEventSO* _loadSceneEvent = nullptr;
    void LoadScene() { _loadSceneEvent->RaiseEvent(_targetScene); }
};

// Hides objects while a temporary scene covers theirs.
class ActivationSceneHelper : public Component {
public:
    std::vector<Ref<Object>> objectsToActivate;
    GameSceneEventSO* onLoadTemporal = nullptr;
    GameSceneEventSO* onUnlodTemporal = nullptr;

    void Enabled() override;
    void Disabled() override;
    void Activate() { SetAll(true); }
    void Deactivate() { SetAll(false); }

private:
    void ActivateCurrentScene(GameSceneSO*) { Activate(); }
    void DeactivateCurrentScene(GameSceneSO*) { Deactivate(); }
    void SetAll(bool active);
};
