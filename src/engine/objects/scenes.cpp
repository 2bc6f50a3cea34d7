#include "engine/objects/scenes.h"

#include <algorithm>
#include <map>

#include "engine/objects/event.h"
#include "engine/objects/world.h"

namespace {

constexpr float progressOfHeldLoad = 0.9f;

struct Scenes {
    std::map<std::string, std::function<void()>> builders;
    std::vector<std::unique_ptr<Scene>> loaded;

    enum class Step { Load, Unload };
    struct Request {
        Step step;
        SceneHandle handle;
    };
    std::vector<Request> requests;  // for `FinishSceneWork`, in this order

    Scene* Find(const std::string& name) const {
        const auto found = std::ranges::find(loaded, name, [](const auto& scene) { return scene->name; });
        return found == loaded.end() ? nullptr : found->get();
    }
    const Request* FindRequest(const std::string& name) const {
        // Search backwards: the newest request decides the final state.
        const auto found = std::find_if(requests.rbegin(), requests.rend(),
                                        [&](const Request& request) { return request.handle->name == name; });
        return found == requests.rend() ? nullptr : &*found;
    }
};

Scenes& All() {
    static Scenes& scenes = *new Scenes;
    return scenes;
}

// Adds a request, unless the scene is already loaded or unloaded as wanted, or soon will be.
SceneHandle AskOnce(Scenes::Step step, const std::string& name) {
    const Scenes::Request* underWay = All().FindRequest(name);
    if (underWay && underWay->step == step) return underWay->handle;
    auto handle = std::make_shared<SceneWork>(SceneWork{name});
    if (!underWay && IsSceneLoaded(name) == (step == Scenes::Step::Load)) {
        handle->progress = 1;
        handle->done.Finish(true);
    } else {
        All().requests.push_back({step, handle});
    }
    return handle;
}

void Build(const SceneHandle& work) {
    Scenes& scenes = All();
    const auto builder = scenes.builders.find(work->name);
    if (builder == scenes.builders.end()) return;
    ObjectWorld& world = TheWorld();
    world.buildingScene = scenes.loaded.emplace_back(std::make_unique<Scene>(work->name)).get();
    if (!world.activeScene) world.activeScene = world.buildingScene;
    builder->second();
    world.buildingScene = nullptr;
}

void DestroyObjectsOf(const Scene& scene) {
    while (!scene.GetRoots().empty()) Destroy(*scene.GetRoots().back());
}

void DestroyScene(Scene& scene) {
    DestroyObjectsOf(scene);
    std::erase_if(All().loaded, [&](const auto& loaded) { return loaded.get() == &scene; });
    if (!TheWorld().activeScene && !All().loaded.empty()) TheWorld().activeScene = *All().loaded.front();
}

}  // namespace

void RegisterScene(const std::string& name, std::function<void()> build) {
    All().builders[name] = std::move(build);
}

std::vector<std::string> ListSceneNames() {
    std::vector<std::string> names;
    for (const auto& [name, build] : All().builders) names.push_back(name);
    return names;
}

SceneHandle LoadScene(const std::string& name) { return AskOnce(Scenes::Step::Load, name); }
SceneHandle LoadSceneHeld(const std::string& name) {
    const SceneHandle loading = LoadScene(name);
    loading->held = !loading->done.IsFinished();
    return loading;
}

SceneHandle LoadSceneAlone(const std::string& name) {
    for (Scene* scene : GetLoadedScenes()) UnloadScene(scene->name);
    for (const Scenes::Request& request : std::vector(All().requests)) {
        if (!request.handle->held && request.handle->name != name) UnloadScene(request.handle->name);
    }
    return LoadScene(name);
}

SceneHandle UnloadScene(const std::string& name) { return AskOnce(Scenes::Step::Unload, name); }

bool IsSceneLoaded(const std::string& name) {
    const Scenes::Request* request = All().FindRequest(name);
    return request ? request->step == Scenes::Step::Load : All().Find(name) != nullptr;
}

std::vector<Scene*> GetLoadedScenes() {
    std::vector<Scene*> scenes;
    for (const auto& scene : All().loaded) scenes.push_back(scene.get());
    return scenes;
}

Scene* GetActiveScene() { return TheWorld().activeScene.Get(); }
void SetActiveScene(Scene& scene) { TheWorld().activeScene = scene; }

void KeepAcrossScenes(Object& root) { TheWorld().MoveRootToScene(root, TheWorld().keptScene); }

Event<>& OnBeforeUnload() {
    static auto& event = *new Event<>;
    return event;
}

void FinishSceneWork() {
    Scenes& scenes = All();
    if (scenes.requests.empty()) return;
    // Raise this before the requests are taken off the list, because listeners may check which scenes will be
    // loaded.
    if (std::ranges::count(scenes.requests, Scenes::Step::Unload, &Scenes::Request::step) > 0)
        OnBeforeUnload().Raise();
    std::vector<Scenes::Request> requests;
    for (Scenes::Request& request : std::exchange(scenes.requests, {})) {
        // A held load stays on the list; later requests for other scenes do not wait for it.
        request.handle->progress = progressOfHeldLoad;
        (request.handle->held ? scenes.requests : requests).push_back(request);
    }
    CreateTogether([&] {
        for (const auto& [step, handle] : requests) {
            if (step == Scenes::Step::Load) {
                Build(handle);
            } else if (Scene* scene = scenes.Find(handle->name)) {
                DestroyScene(*scene);
            }
        }
    });
    for (const auto& [step, handle] : requests) {
        handle->progress = 1;
        handle->done.Finish(step == Scenes::Step::Unload || scenes.builders.contains(handle->name));
    }
}

void UnloadEverything() {
    Scenes& scenes = All();
    scenes.requests.clear();
    while (!scenes.loaded.empty()) DestroyScene(*scenes.loaded.back());
    DestroyObjectsOf(TheWorld().keptScene);
    TheWorld().FreeDestroyed();
}
