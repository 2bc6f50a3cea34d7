#pragma once

#include <cstdint>
#include <type_traits>

// Names one life of one tracked thing. Slots are used again, so the generation tells lives apart.
struct LifeHandle {
    std::uint32_t slot = 0, generation = 0;
    bool operator==(const LifeHandle&) const = default;
};

// For each slot how often a life began or ended there. Asked all the time, so it is no further away than
// this.
extern const std::uint32_t* lifeGenerations;

inline bool IsAlive(LifeHandle handle) { return lifeGenerations[handle.slot] == handle.generation; }

// Base of everything that others may point at or that may listen to events. Ends with its destructor, or
// earlier with `EndLife`: a destroyed object reads as none at once although its memory stays until the frame
// ends.
class Tracked {
public:
    Tracked();
    Tracked(const Tracked&) : Tracked() {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked() { EndLife(); }

    LifeHandle Life() const { return life; }
    bool IsAlive() const { return ::IsAlive(life); }

protected:
    void EndLife();

private:
    LifeHandle life;
};

// A pointer that reads as none as soon as its target is destroyed.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : target(target) {
        if (target) life = target->Life();
    }
    Ref(T& target) : Ref(&target) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : Ref(other.Get()) {}

    T* Get() const { return IsAlive(life) ? target : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    bool operator==(const Ref& other) const { return Get() == other.Get(); }
    bool operator==(const T* other) const { return Get() == other; }

private:
    T* target = nullptr;
    LifeHandle life;
};
