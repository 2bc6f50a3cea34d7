#pragma once

#include <functional>

#include "engine/objects/scenes.h"
#include "records/startup/game_scenes.h"

// Small components by which whoever builds a scene has others loaded, shown and hidden.

// Loads one scene beside those that are there, at once or held ready until it is wanted.
class LoadAdditiveSceneUtility : public Component {
public:
    using Action = std::function<void()>;  // may be empty

    GameSceneSO* targetScene = nullptr;
    bool loadOnStart = false;

    void Start() override { StartRoutine(LoadSoon()); }

    void LoadScene(GameSceneSO* scene, Action finalAction);
    void LoadScene(Action onSceneLoaded);
    // `finalAction` hears that all is prepared; the scene itself comes with `ActivateScene`.
    void LoadSceneNotActivate(GameSceneSO* scene, Action finalAction);
    void ActivateScene();
    // Without a scene the target goes. Nothing goes while the target is the active scene.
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

// Leaves everything for one scene.
class LoadSceneUtility : public Component {
public:
    GameSceneSO* targetScene = nullptr;
    void LoadScene();
};

// For buttons: asks the ScenesManager for a scene, by one of its channels.
class GoToSceneHelper : public Component {
public:
    GameSceneSO* _targetScene = nullptr;
    GameSceneEventSO* _loadSceneEvent = nullptr;
    void LoadScene() { _loadSceneEvent->RaiseEvent(_targetScene); }
};

// Hides objects while a temporal scene lies over theirs.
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
