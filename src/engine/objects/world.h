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

    void NoteSwitch(Component& component);  // it has become active, or is so no more
    void StartPending();
    void StepPhysics(void (*afterEachStep)());
    void Update();
    void FreeDestroyed();

    // A new object without a parent lands in the first of these that there is.
    Scene* buildingScene = nullptr;
    Ref<Scene> activeScene;
    Scene keptScene{"Kept"};  // never unloaded

    std::vector<std::unique_ptr<Object>> objects;
    std::vector<std::vector<Component*>> classes;  // all components, by the number of their class
    // The active ones that hear Update, and PhysicsStep: what is switched off is not even looked at.
    struct Hearers {
        std::vector<Component*> members;  // oldest first, once they are settled
        bool isSettled = true;
    } updated, stepped;
    std::vector<Object*> destroyed;     // in this frame
    std::vector<Ref<Component>> built;  // by the outermost `Create` still under way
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
