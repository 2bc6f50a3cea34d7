#pragma once

#include <memory>
#include <vector>

#include "engine/objects/object.h"
#include "engine/objects/scene.h"

// All objects there are, and what the frame loop does with them. For this folder and the frame loop only.
struct ObjectWorld {
    Object& Make(std::string name, Object* parent);
    void BuildTogether(const std::function<void()>& build);
    void Destroy(Object& object);
    static void MoveToScene(Object& object, Scene& scene);
    static void MoveRootToScene(Object& root, Scene& scene);

    std::vector<Component*> FindComponents(bool (*isWanted)(Component&)) const;

    void NoteSwitch(Component& component);  // called when it has become active or inactive
    void StartPending();
    void StepPhysics(void (*afterEachStep)());
    void Update();
    void FreeDestroyed();

    // New objects without a parent go into the first of these scenes that exists.
    Scene* buildingScene = nullptr;
    Ref<Scene> activeScene;
    Scene keptScene{"Kept"};  // never unloaded

    std::vector<std::unique_ptr<Object>> objects;
    std::vector<std::vector<Component*>> classes;  // all components, by the number of their class
    // The active components that override Update, and those that override PhysicsStep. Inactive ones are left
    // out to save time.
    struct Hearers {
        std::vector<Component*> members;  // oldest first once `isSettled`
        bool isSettled = true;
    } updated, stepped;
    std::vector<Object*> destroyed;     // in this frame
    std::vector<Ref<Component>> built;  // by `Create` calls that are still running
    std::vector<Ref<Component>> starting;
    struct DyingLater {
        Ref<Object> object;
        double time;
    };
    std::vector<DyingLater> dyingLater;
    int buildingDepth = 0;
    double physicsTime = 0;
    std::uint64_t activations = 1;
    std::uint64_t births = 0;

private:
    Scene& GetSceneForNewObjects();
    void EndLifeOf(Object& object);
    static void Settle(Hearers& hearers);
    static void Call(Hearers& hearers, void (Component::*call)());
    void Forget(Component& component);
};

ObjectWorld& TheWorld();
