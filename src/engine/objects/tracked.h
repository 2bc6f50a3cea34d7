#pragma once

#include <cstdint>
#include <type_traits>

// Identifies one tracked thing. Slots are reused, so the generation says which thing in the slot is meant.
struct LifeHandle {
    std::uint32_t slot = 0, generation = 0;
    bool operator==(const LifeHandle&) const = default;
};

// For each slot, how often a life has begun or ended there. `IsAlive` is called all the time, so it reads
// this directly.
extern const std::uint32_t* lifeGenerations;

inline bool IsAlive(LifeHandle handle) { return lifeGenerations[handle.slot] == handle.generation; }

// Base class of everything that a `Ref` can point to or that can listen to events. Its life ends with its
// destructor, or earlier with `EndLife`: references to a destroyed object become null immediately, although
// its memory stays until the frame ends.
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

// A pointer that becomes null as soon as its target is destroyed.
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
