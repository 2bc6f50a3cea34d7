#include "engine/objects/object.h"

#include <algorithm>

#include "engine/clock.h"
#include "engine/objects/world.h"

ObjectWorld& TheWorld() {
    static ObjectWorld& world = *new ObjectWorld;
    return world;
}

std::uint64_t CountActivations() { return TheWorld().activations; }

// --- Components ---

bool Component::IsActive() const { return enabled && object->activeInTree; }

void Component::SetEnabled(bool newEnabled) {
    enabled = newEnabled;
    Refresh();
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (!object->activeInTree || !IsAlive()) return {};
    return ::StartRoutine(*this, std::move(routine));
}

void Component::WakeUp() {
    if (awake || !object->activeInTree) return;
    awake = true;
    Wake();
}

void Component::Refresh() {
    ObjectWorld& world = TheWorld();
    // While a tree is being built, its components wait for each other, to wake together.
    if (!awake && world.buildingDepth > 0) return world.built.push_back(*this);
    WakeUp();
    if (!awake || active == IsActive()) return;
    active = !active;
    world.NoteSwitch(*this);
    if (active) {
        ++world.activations;
        if (!started) world.starting.push_back(*this);
        Enabled();
    } else {
        Disabled();
    }
}

// --- The tree ---

std::size_t Object::CountComponentClass() {
    static std::size_t count = 0;
    return count++;
}

void Object::Adopt(std::unique_ptr<Component> component, const ComponentClass& ownClass) {
    ObjectWorld& world = TheWorld();
    Component& added = *component;
    added.object = this;
    added.ownClass = &ownClass;
    components.push_back(std::move(component));
    ++world.activations;  // searches can find the component even before it wakes
    added.birth = world.births++;
    if (world.classes.size() <= ownClass.number) world.classes.resize(ownClass.number + 1);
    added.placeInClass = world.classes[ownClass.number].size();
    world.classes[ownClass.number].push_back(&added);
    added.Refresh();
}

void Object::SetActive(bool active) {
    if (activeItself == active) return;
    activeItself = active;
    RefreshActive();
}

void Object::RefreshActive() {
    const bool activeNow = activeItself && (!parent || parent->activeInTree);
    if (activeNow == activeInTree || dying) return;
    activeInTree = activeNow;
    // By index: the calls may add components and children.
    for (std::size_t i = 0; i < components.size(); ++i) {
        if (!activeNow) StopRoutines(*components[i]);
        components[i]->Refresh();
        if (activeInTree != activeNow) return;  // one of the calls switched the object back
    }
    for (std::size_t i = 0; i < children.size(); ++i) children[i]->RefreshActive();
}

void Object::SetParent(Object* newParent, KeepPose keep) {
    const Affine world = ToWorld();
    const float depth = GetWorldDepth();
    std::erase(parent ? parent->children : scene->roots, this);
    parent = newParent;
    if (parent) ObjectWorld::MoveToScene(*this, *parent->scene);
    (parent ? parent->children : scene->roots).push_back(this);
    if (keep == KeepPose::World) {
        SetPose(parent ? parent->ToWorld().Inverse() * world : world);
        position.z += depth - GetWorldDepth();
    }
    RefreshActive();
}

bool Object::LiesIn(const Object& outer) const { return this == &outer || (parent && parent->LiesIn(outer)); }

Object* Object::FindChild(std::string_view childName) const {
    for (Object* child : children) {
        if (child->name == childName) return child;
        if (Object* found = child->FindChild(childName)) return found;
    }
    return nullptr;
}

void Object::SetSiblingIndex(int index) {
    auto& siblings = parent ? parent->children : scene->roots;
    std::erase(siblings, this);
    const int count = static_cast<int>(siblings.size());
    if (index < 0) index += count + 1;
    siblings.insert(siblings.begin() + std::clamp(index, 0, count), this);
}

void Object::SetPose(const Affine& toParent) {
    const Vec2 right = {toParent.xx, toParent.yx}, up = {toParent.xy, toParent.yy};
    const bool isMirrored = right.x * up.y - up.x * right.y < 0;
    position = {toParent.x0, toParent.y0, position.z};
    angle = right.Angle();
    scale = {right.Length(), isMirrored ? -up.Length() : up.Length()};
}

Affine Object::ToWorld() const {
    Affine world = parent ? parent->ToWorld() : Affine();
    if (angle != 0 || scale != Vec2{1, 1}) return world * Affine::From(position.Flat(), angle, scale);
    // A shortcut: this is called all the time, and most objects are neither turned nor scaled.
    const Vec2 place = world * position.Flat();
    world.x0 = place.x;
    world.y0 = place.y;
    return world;
}

Vec3 Object::GetWorldPosition() const {
    if (!parent) return position;
    const Vec2 flat = parent->ToWorld() * position.Flat();
    return {flat.x, flat.y, GetWorldDepth()};
}

float Object::GetWorldDepth() const { return parent ? parent->GetWorldDepth() + position.z : position.z; }

void Object::SetWorldPosition(Vec3 world) {
    if (!parent) {
        position = world;
        return;
    }
    const Vec2 flat = parent->ToWorld().Inverse() * world.Flat();
    position = {flat.x, flat.y, world.z - parent->GetWorldDepth()};
}

// --- Creating, finding and destroying ---

Object& Create(std::string name, Object* parent, const Template& build) {
    Object* created = nullptr;
    CreateTogether([&] {
        created = &TheWorld().Make(std::move(name), parent);
        if (build) build(*created);
    });
    return *created;
}

Object& Create(const Template& build, Vec3 worldPosition, Object* parent) {
    return Create({}, parent, [&](Object& object) {
        object.SetWorldPosition(worldPosition);
        if (build) build(object);
    });
}

void CreateTogether(const std::function<void()>& build) { TheWorld().BuildTogether(build); }

void Destroy(Object& object) { TheWorld().Destroy(object); }

void DestroyAfter(Object& object, float seconds) {
    TheWorld().dyingLater.push_back({object, Now().gameTime + seconds});
}

void DestroyChildren(Object& object) {
    for (Object* child : std::vector(object.GetChildren())) Destroy(*child);
}

std::vector<Component*> FindComponents(bool (*isWanted)(Component&)) {
    return TheWorld().FindComponents(isWanted);
}

std::vector<Component*> ObjectWorld::FindComponents(bool (*isWanted)(Component&)) const {
    std::vector<Component*> found;
    for (const std::vector<Component*>& members : classes) {
        if (members.empty() || !isWanted(*members.front())) continue;
        for (Component* member : members) {
            if (member->IsAlive() && member->IsActive()) found.push_back(member);
        }
    }
    std::ranges::sort(found, {}, &Component::birth);
    return found;
}

Scene& ObjectWorld::GetSceneForNewObjects() {
    if (buildingScene) return *buildingScene;
    return activeScene ? *activeScene : keptScene;
}

Object& ObjectWorld::Make(std::string name, Object* parent) {
    Object& object = *objects.emplace_back(std::make_unique<Object>());
    object.placeInWorld = objects.size() - 1;
    object.name = std::move(name);
    object.parent = parent;
    object.scene = parent ? parent->scene : &GetSceneForNewObjects();
    object.activeInTree = !parent || parent->activeInTree;
    (parent ? parent->children : object.scene->roots).push_back(&object);
    return object;
}

void ObjectWorld::BuildTogether(const std::function<void()>& build) {
    ++buildingDepth;
    build();
    if (--buildingDepth > 0) return;
    const std::vector<Ref<Component>> woken = std::exchange(built, {});
    for (const Ref<Component>& component : woken) {
        if (component) component->WakeUp();
    }
    for (const Ref<Component>& component : woken) {
        if (component) component->Refresh();
    }
}

void ObjectWorld::MoveToScene(Object& object, Scene& scene) {
    object.scene = &scene;
    for (Object* child : object.children) MoveToScene(*child, scene);
}

void ObjectWorld::MoveRootToScene(Object& root, Scene& scene) {
    std::erase(root.scene->roots, &root);
    MoveToScene(root, scene);
    scene.roots.push_back(&root);
}

void ObjectWorld::Destroy(Object& object) {
    if (object.dying) return;
    object.dying = true;
    std::erase(object.parent ? object.parent->children : object.scene->roots, &object);
    EndLifeOf(object);
}

// Ends children before their parents, so that a component can still use the objects above it.
void ObjectWorld::EndLifeOf(Object& object) {
    object.dying = true;
    for (std::size_t i = 0; i < object.children.size(); ++i) EndLifeOf(*object.children[i]);
    for (std::size_t i = 0; i < object.components.size(); ++i) {
        Component& component = *object.components[i];
        if (std::exchange(component.active, false)) component.Disabled();
        if (component.awake) component.Destroyed();
        StopRoutines(component);
        component.EndLife();
    }
    if (object.IsAlive()) destroyed.push_back(&object);
    object.EndLife();
}

// --- The frame ---

void ObjectWorld::StartPending() {
    // The list grows while this runs: what a `Start` creates also starts in this frame.
    for (std::size_t i = 0; i < starting.size(); ++i) {
        const Ref<Component> component = starting[i];
        if (!component || component->started || !component->IsActive()) continue;
        component->started = true;
        component->Start();
    }
    starting.clear();
}

void ObjectWorld::StepPhysics(void (*afterEachStep)()) {
    constexpr double stepSeconds = 0.02;
    for (; physicsTime + stepSeconds <= Now().gameTime; physicsTime += stepSeconds) {
        Call(stepped, &Component::PhysicsStep);
        afterEachStep();
    }
}

void ObjectWorld::Update() {
    Call(updated, &Component::Update);
    for (std::size_t i = 0; i < dyingLater.size(); ++i) {
        const auto [object, time] = dyingLater[i];
        if (object && time <= Now().gameTime) ::Destroy(*object);
    }
    std::erase_if(dyingLater, [](const auto& entry) { return !entry.object; });
}

void ObjectWorld::NoteSwitch(Component& component) {
    for (const auto& [hearers, hears] : {std::pair(&updated, component.ownClass->hasUpdate),
                                         std::pair(&stepped, component.ownClass->hasPhysicsStep)}) {
        if (!hears) continue;
        if (component.active) hearers->members.push_back(&component);
        hearers->isSettled = false;
    }
}

void ObjectWorld::Settle(Hearers& hearers) {
    std::vector<Component*>& members = hearers.members;
    std::erase_if(members,
                  [](const Component* member) { return !member->active || !member->object->IsAlive(); });
    if (std::exchange(hearers.isSettled, true)) return;
    std::ranges::sort(members, {}, &Component::birth);
    members.erase(std::unique(members.begin(), members.end()), members.end());
}

// A component that is switched on during a call gets only the next one.
void ObjectWorld::Call(Hearers& hearers, void (Component::*call)()) {
    if (!hearers.isSettled) Settle(hearers);
    for (std::size_t i = 0, count = hearers.members.size(); i < count; ++i) {
        Component& member = *hearers.members[i];
        if (member.started && member.IsAlive() && member.IsActive()) (member.*call)();
    }
}

// The last object fills the gap of a freed one: moving up all objects behind the gap would take too long.
void ObjectWorld::FreeDestroyed() {
    if (destroyed.empty()) return;
    Settle(updated);
    Settle(stepped);
    std::vector<std::unique_ptr<Object>> freed;
    for (Object* object : std::exchange(destroyed, {})) {
        for (const auto& component : object->components) Forget(*component);
        objects.back()->placeInWorld = object->placeInWorld;
        std::swap(objects[object->placeInWorld], objects.back());
        freed.push_back(std::move(objects.back()));
        objects.pop_back();
    }
}

void ObjectWorld::Forget(Component& component) {
    std::vector<Component*>& members = classes[component.ownClass->number];
    members.back()->placeInClass = component.placeInClass;
    members[component.placeInClass] = members.back();
    members.pop_back();
}
