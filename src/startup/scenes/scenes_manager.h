#pragma once

#include "startup/scenes/scene_helpers.h"

// Changes scenes behind the fader. Nobody calls it for that: a feature raises one of the channels below, and
// this manager, which lives for the whole run, listens.
//
//     FindAsset<GameSceneEventSO>("loadScene")->RaiseEvent(gameplayScene);
//
// A main change leaves nothing but the new scene; a temporal one lays a scene over the others for a while.
class ScenesManager : public Component {
public:
    using Action = LoadAdditiveSceneUtility::Action;

    LoadAdditiveSceneUtility* loadAdditiveSceneUtility = nullptr;  // brings every scene
    // Opened when a temporal scene closes and nobody knows what was before.
    GameSceneSO* mainGameScene = nullptr;
    Event<> OnPreloadScene;  // the screen is covered, the load begins
    GameSceneEventSO* loadScene = nullptr;
    GameSceneEventSO* loadSceneTemporal = nullptr;
    GameSceneEventSO* unloadSceneTemporal = nullptr;
    EmptyEventSO* restartScene = nullptr;
    GameSceneEventSO* onSceneLoaded = nullptr;
    GameSceneEventSO* onSceneUnloaded = nullptr;  // raised without a scene
    GameSceneSO* currentGameScene = nullptr;
    GameSceneSO* previousGamescene = nullptr;  // current when the last temporal load began
    float fadeTime = 0.3f;                     // seconds
    float fadeTimeTemporal = 0.1f;

    void Wake() override;
    void Enabled() override;
    void Disabled() override;

    void LoadSceneWithFade(GameSceneSO* scene);
    void LoadSceneTemporalWithFade(GameSceneSO* scene);
    void UnloadTemporalSceneWithFade(GameSceneSO* scene);
    void RestartScene();

    // The same without the fader. `onEnd` may be empty.
    void LoadScene(GameSceneSO* scene, Action onEnd);
    void LoadSceneAdditive(GameSceneSO* scene, Action onLoaded = {});
    void LoadTemporalScene(GameSceneSO* scene, Action onFinish);
    void UnloadTemporalScene(GameSceneSO* scene, Action fadeoutCallback);
    // Without an action nothing is told when the scene is gone.
    void UnloadScene(GameSceneSO* scene, Action onSceneUnloaded = {});
    void UnloadAllScenesExcept(const std::string& sceneName);
    void UnloadAllScenesExcept(const GameSceneSO* scene) { UnloadAllScenesExcept(scene->GetSceneName()); }
    // Replaces all scenes at once, without a word to anybody.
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
