#pragma once

#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/geometry.h"
#include "engine/objects/routine.h"
#include "engine/objects/tracked.h"

class Object;
class Scene;

// What all components of one class have in common.
struct ComponentClass {
    std::size_t number;              // in the order in which the classes were first used
    bool hasUpdate, hasPhysicsStep;  // whether it overrides these calls; if not, they are skipped
};

// Something that an object can do. A component overrides the calls that it needs:
//
//   Wake         once, when the tree it was built in is complete, before anything in that tree starts; if its
//                object is inactive, when that is first switched on
//   Enabled      each time it becomes active, after Wake
//   Start        once, before its first Update; by then, the code that created it has set it up
//   PhysicsStep  50 times per second of game time
//   Touched      when its Collider (collider.h) meets another
//   Update       every frame
//   Disabled     each time it stops being active
//   Destroyed    last; the component can still be used, and is freed when the frame ends
//   Paused       when the app goes to the background or comes back
//   Focused      the same, and when the game's window loses or gains the keyboard focus
class Component : public Tracked {
public:
    Object& GetObject() const { return *object; }
    bool IsEnabled() const { return enabled; }
    // Whether it is enabled and its object is active. Start, Update and PhysicsStep are only called if it is.
    bool IsActive() const;
    // Disabling only the component leaves its routines running.
    void SetEnabled(bool enabled);

    // Does nothing while the object is switched off.
    RoutineHandle StartRoutine(Routine routine);
    void StopAllRoutines() { StopRoutines(*this); }

    // Returns this component as another type, or null. Like `dynamic_cast`, but fast: the result is
    // remembered for each class.
    template <class T>
    T* As();

    virtual void Wake() {}
    virtual void Enabled() {}
    virtual void Start() {}
    virtual void PhysicsStep() {}
    virtual void Touched(Component& /*other*/) {}
    virtual void Update() {}
    virtual void Disabled() {}
    virtual void Destroyed() {}
    virtual void Paused(bool /*paused*/) {}
    virtual void Focused(bool /*focused*/) {}

private:
    friend class Object;
    friend struct ObjectWorld;

    void WakeUp();   // calls Wake once, as soon as the object is active
    void Refresh();  // calls Wake, Enabled or Disabled if its state has changed

    Object* object = nullptr;
    const ComponentClass* ownClass = nullptr;
    std::uint64_t birth = 0;  // the number of components made before this one
    std::size_t placeInClass = 0;
    bool enabled = true, awake = false, active = false, started = false;
};

template <class T>
T* Component::As() {
    enum Answer : char { Unknown, No, Yes };
    static auto& answers = *new std::vector<Answer>;  // one for each component class, by its number
    if (answers.size() <= ownClass->number) answers.resize(ownClass->number + 1);
    Answer& answer = answers[ownClass->number];
    if (answer == Unknown) answer = dynamic_cast<T*>(this) ? Yes : No;
    if (answer == No) return nullptr;
    if constexpr (std::is_base_of_v<Component, T>) {
        return static_cast<T*>(this);
    } else {
        return dynamic_cast<T*>(this);
    }
}

// A thing in a scene: a name, a place in the tree, and components that make it what it is.
class Object final : public Tracked {
public:
    std::string name;
    Vec3 position;    // relative to the parent; z is not visible, but counts in distances
    float angle = 0;  // degrees, counter-clockwise in the world
    Vec2 scale = {1, 1};
    std::string tag;  // tells things that touch it what it is: "Enemy", "Wall"

    // Adds a component and returns it. It wakes at the end of the outermost `Create` around this call, or
    // immediately if there is none.
    template <class T, class... Args>
    T& Add(Args&&... args) {
        auto component = std::make_unique<T>(std::forward<Args>(args)...);
        T& added = *component;
        static const ComponentClass ownClass = {
            CountComponentClass(), !std::is_same_v<decltype(&T::Update), void (Component::*)()>,
            !std::is_same_v<decltype(&T::PhysicsStep), void (Component::*)()>};
        Adopt(std::move(component), ownClass);
        return added;
    }
    // Returns the first component of this type or of one derived from it, or null.
    template <class T>
    T* Get() const {
        for (const auto& component : components) {
            if (T* found = component->As<T>()) return found;
        }
        return nullptr;
    }
    template <class T>
    T* GetInChildren() const {
        if (T* found = Get<T>()) return found;
        for (Object* child : children) {
            if (T* found = child->GetInChildren<T>()) return found;
        }
        return nullptr;
    }
    template <class T>
    T* GetInParents() const {
        for (const Object* object = this; object; object = object->parent) {
            if (T* found = object->Get<T>()) return found;
        }
        return nullptr;
    }

    template <class Visit>
    void VisitOwnComponents(Visit visit) const {
        for (std::size_t i = 0; i < components.size(); ++i) visit(*components[i]);
    }

    void SetActive(bool active);
    bool IsActiveItself() const { return activeItself; }
    bool IsActive() const { return activeInTree; }

    enum class KeepPose { World, Local };
    void SetParent(Object* parent, KeepPose keep = KeepPose::World);
    Object* GetParent() const { return parent; }
    const std::vector<Object*>& GetChildren() const { return children; }
    bool LiesIn(const Object& outer) const;          // at any depth; true for the object itself
    Object* FindChild(std::string_view name) const;  // at any depth
    void SetSiblingIndex(int index);                 // a negative index counts from the end

    // Sets position, angle and scale from a transform. They cannot express a slant, so any slant is lost.
    void SetPose(const Affine& toParent);
    Affine ToWorld() const;
    Vec3 GetWorldPosition() const;
    void SetWorldPosition(Vec3 position);

private:
    friend class Component;
    friend class Scene;
    friend struct ObjectWorld;

    static std::size_t CountComponentClass();
    void Adopt(std::unique_ptr<Component> component, const ComponentClass& ownClass);
    void RefreshActive();
    float GetWorldDepth() const;

    Object* parent = nullptr;
    Scene* scene = nullptr;
    std::vector<Object*> children;
    std::vector<std::unique_ptr<Component>> components;
    std::size_t placeInWorld = 0;
    bool activeItself = true, activeInTree = false, dying = false;
};

// A function that fills an empty object with components and children, to make it a figure, a bullet or a
// panel.
using Template = std::function<void(Object&)>;

// Creates an object below `parent`, or at the top of the current scene. Everything that `build` adds wakes
// together once the outermost `Create` is done, so fields can be set before `Wake` reads them.
Object& Create(std::string name, Object* parent, const Template& build = {});
Object& Create(const Template& build, Vec3 worldPosition, Object* parent = nullptr);

// Runs `build`. Everything that it creates wakes together at the end, for example all scenes of a game mode.
void CreateTogether(const std::function<void()>& build);

// Destroys the object and all below it. References to them become null immediately; their memory is freed
// when the frame ends.
void Destroy(Object& object);
void DestroyAfter(Object& object, float seconds);
void DestroyChildren(Object& object);

// Returns the active components of all scenes whose class is wanted, in the order of their creation.
// `isWanted` is called with one component of each class.
std::vector<Component*> FindComponents(bool (*isWanted)(Component&));

template <class T>
std::vector<T*> FindAll() {
    std::vector<T*> found;
    for (Component* match : FindComponents([](Component& one) { return one.As<T>() != nullptr; })) {
        found.push_back(match->As<T>());
    }
    return found;
}
template <class T>
T* Find() {
    const std::vector<T*> all = FindAll<T>();
    return all.empty() ? nullptr : all.front();
}

// Returns a number that grows whenever a component becomes active. While it stays the same, a search that
// found nothing need not be repeated.
std::uint64_t CountActivations();

// Finds the manager of this class, of which there is at most one. Returns null if there is none, and never
// creates it. The manager is remembered until it is destroyed.
template <class T>
struct Singleton {
    static inline Ref<T> instance;

    // Whether `get` has already found the manager. Does not search for it.
    static bool IsSingletonInitialized() { return instance.Get() != nullptr; }

    static T* get() {
        static std::uint64_t searchedAt = 0;
        if (!instance && searchedAt != CountActivations()) {
            instance = Find<T>();
            if (!instance) searchedAt = CountActivations();
        }
        return instance.Get();
    }
};
