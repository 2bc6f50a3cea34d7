#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "engine/objects/scene.h"

// Registers a scene. `build` creates its objects, which are put into the new scene.
void RegisterScene(const std::string& name, std::function<void()> build);
// Registers a scene beside the code that builds it: const RegisteredScene camp("Camp", BuildCamp);
struct RegisteredScene {
    RegisteredScene(const std::string& name, std::function<void()> build) {
        RegisterScene(name, std::move(build));
    }
};

std::vector<std::string> ListSceneNames();

// A load or unload in progress. `co_await handle->done` waits for its end; the result of a load is false if
// there is no such scene.
struct SceneWork {
    std::string name;
    bool held = false;  // while this is true, the scene is not built
    float progress = 0;
    Pending<bool> done;
};
using SceneHandle = std::shared_ptr<SceneWork>;

// Scenes that are requested together, and not held, are built together, in the next frame at the latest: all
// their objects wake before any of them starts. Loading a scene that is loaded, or unloading one that is not,
// does nothing. Loading one that is about to be unloaded builds it again afterwards.
SceneHandle LoadScene(const std::string& name);
SceneHandle LoadSceneHeld(const std::string& name);
// Loads `name` from scratch and unloads all other scenes, except what `KeepAcrossScenes` has moved.
SceneHandle LoadSceneAlone(const std::string& name);
SceneHandle UnloadScene(const std::string& name);
// Raised just before scenes are unloaded, while all their objects still exist. Not raised when the game
// closes.
Event<>& OnBeforeUnload();

// True as soon as the scene is requested, even if it is not built yet.
bool IsSceneLoaded(const std::string& name);
std::vector<Scene*> GetLoadedScenes();  // in the order of loading, without the one that is never unloaded
// Returns the scene that gets new objects without a parent, except while another scene is being built. May be
// null.
Scene* GetActiveScene();
void SetActiveScene(Scene& scene);

// Moves an object without a parent to the scene that is never unloaded.
void KeepAcrossScenes(Object& root);

// For the frame loop.
void FinishSceneWork();
// Closes the game: everything is destroyed and freed.
void UnloadEverything();
