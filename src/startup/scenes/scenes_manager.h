#pragma once

#include "startup/scenes/scene_helpers.h"

// Changes scenes behind the fader. Features do not call it directly: they raise one of the events below, and
// this manager, which outlives all scenes, listens to them.
//
//     FindAsset<GameSceneEventSO>("loadScene")->RaiseEvent(gameplayScene);
//
// A main change leaves only the new scene open. A temporary one opens a scene on top of the others for a
// while.
class ScenesManager : public Component {
public:
    using Action = LoadAdditiveSceneUtility::Action;

    LoadAdditiveSceneUtility* loadAdditiveSceneUtility = nullptr;
    // Opened when a temporary scene closes and the scene before it is not known.
    GameSceneSO* mainGameScene = nullptr;
    Event<> OnPreloadScene;  // the screen is covered, the load begins
    GameSceneEventSO* loadScene = nullptr;
    GameSceneEventSO* loadSceneTemporal = nullptr;
    GameSceneEventSO* unloadSceneTemporal = nullptr;
    EmptyEventSO* restartScene = nullptr;
    GameSceneEventSO* onSceneLoaded = nullptr;
    GameSceneEventSO* onSceneUnloaded = nullptr;  // raised with null
    GameSceneSO* currentGameScene = nullptr;
    GameSceneSO* previousGamescene = nullptr;  // the current scene when the last temporary one was opened
    float fadeTime = 0.3f;                     // seconds
    float fadeTimeTemporal = 0.1f;

    void Wake() override;
    void Enabled() override;
    void Disabled() override;

    void LoadSceneWithFade(GameSceneSO* scene);
    void LoadSceneTemporalWithFade(GameSceneSO* scene);
    void UnloadTemporalSceneWithFade(GameSceneSO* scene);
    void RestartScene();

    // Like the functions above, but without the fader. `onEnd` may be empty.
    void LoadScene(GameSceneSO* scene, Action onEnd);
    void LoadSceneAdditive(GameSceneSO* scene, Action onLoaded = {});
    void LoadTemporalScene(GameSceneSO* scene, Action onFinish);
    void UnloadTemporalScene(GameSceneSO* scene, Action fadeoutCallback);
    // Without an action, the event `onSceneUnloaded` is not raised either.
    void UnloadScene(GameSceneSO* scene, Action onSceneUnloaded = {});
    void UnloadAllScenesExcept(const std::string& sceneName);
    void UnloadAllScenesExcept(const GameSceneSO* scene) { UnloadAllScenesExcept(scene->GetSceneName()); }
    // Replaces all scenes immediately, without raising any of the events above.
    void LoadInmediate(const GameSceneSO* scene) { LoadSceneAlone(scene->GetSceneName()); }

    static bool IsSceneLoaded(const GameSceneSO* scene);
    static bool IsSceneActive(const GameSceneSO* scene);
    static void SetMainScene(const GameSceneSO* scene);

private:
    Routine FadeAfterTwoFrames(float seconds, Action covered);
    Routine Unload(GameSceneSO* scene, Action onUnloaded);
    void FadeIn(float seconds, Action covered);
    void FadeOut(float seconds);
};
