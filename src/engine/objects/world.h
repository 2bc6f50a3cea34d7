#pragma once

#include <memory>
#include <vector>

#include "engine/objects/object.h"

class Scene;

// All objects there are, and what the frame loop does with them. For this folder and the frame loop only.
struct ObjectWorld {
    Object& Make(std::string name, Object* parent);
    void BuildTogether(const std::function<void()>& build);
    void Destroy(Object& object);
    static void MoveToScene(Object& object, Scene& scene);
    static void MoveRootToScene(Object& root, Scene& scene);

    std::vector<Component*> FindComponents(bool (*isWanted)(Component&)) const;

    void StartPending();
    void StepPhysics();
    void Update();
    void FreeDestroyed();

    std::vector<std::unique_ptr<Object>> objects;
    std::vector<std::vector<Component*>> classes;  // all components, by the number of their class
    std::vector<Component*> updated, stepped;      // those that hear Update, and PhysicsStep, oldest first
    std::vector<Object*> destroyed;                // in this frame
    std::vector<Ref<Component>> built;             // by the outermost `Create` still under way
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
    void EndLifeOf(Object& object);
    void Forget(Component& component);
    static bool IsRunning(const Component& component);
};

ObjectWorld& TheWorld();
Scene& SceneForNewObjects();
