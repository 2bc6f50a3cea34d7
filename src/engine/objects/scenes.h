#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "engine/objects/scene.h"

// Tells what stands in a scene of this name. `build` creates objects; they land in the new scene.
void RegisterScene(const std::string& name, std::function<void()> build);
// The same beside the code that builds it: const RegisteredScene camp("Camp", BuildCamp);
struct RegisteredScene {
    RegisteredScene(const std::string& name, std::function<void()> build) {
        RegisterScene(name, std::move(build));
    }
};

std::vector<std::string> ListSceneNames();

// One load or unload under way. `co_await handle->done` ends with it; false means there is no such scene.
struct SceneWork {
    std::string name;
    bool held = false;  // built only once somebody clears this
    float progress = 0;
    Pending<bool> done;
};
using SceneHandle = std::shared_ptr<SceneWork>;

// Scenes asked for in one frame are built together in the next: all their objects wake before any of them
// starts. What is already so, or under way, is not done twice. A scene that is still being unloaded is loaded
// again behind that.
SceneHandle LoadScene(const std::string& name);
SceneHandle LoadSceneHeld(const std::string& name);
// Loads `name` anew and unloads all others but the kept one.
SceneHandle LoadSceneAlone(const std::string& name);
SceneHandle UnloadScene(const std::string& name);
// Scenes are about to go; all their objects still stand.
Event<>& OnBeforeUnload();

// Counts scenes that were asked for but are not built yet.
bool IsSceneLoaded(const std::string& name);
std::vector<Scene*> GetLoadedScenes();  // in the order of loading, without the kept one
Scene* GetActiveScene();                // new objects without a parent land there; may be none
void SetActiveScene(Scene& scene);

// Moves a top object to the scene that is never unloaded.
void KeepAcrossScenes(Object& root);

// For the frame loop.
void FinishSceneWork();
// Closes the game: everything is destroyed and freed.
void UnloadEverything();
