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

    void StartPending();
    void StepPhysics();
    void Update();
    void FreeDestroyed();

    std::vector<std::unique_ptr<Object>> objects;
    std::vector<Component*> components;        // in the order of their creation
    std::vector<Component*> updated, stepped;  // those that hear Update, and PhysicsStep
    std::vector<Ref<Component>> built;         // by the outermost `Create` still under way
    std::vector<Ref<Component>> starting;
    struct DyingLater {
        Ref<Object> object;
        double time;
    };
    std::vector<DyingLater> dyingLater;
    int buildingDepth = 0;
    double physicsTime = 0;
    std::uint64_t activations = 1;
    bool anyDestroyed = false;

private:
    static void EndLifeOf(Object& object);
    static bool IsRunning(const Component& component);
};

ObjectWorld& TheWorld();
Scene& SceneForNewObjects();
