#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <vector>

#include "engine/objects/tracked.h"

// An ordered list of listeners, called one after the other by `Raise`.
//
// A listener belongs to an owner and dies with it. Listeners may add, remove and raise while they are called:
// a removed one is silent at once, an added one hears the next raise. The same method added twice is called
// twice.
template <class... Args>
class Event {
public:
    template <class Owner, class Base>
    void Add(Owner& owner, void (Base::*method)(Args...)) {
        Base* target = &owner;
        Add(owner.Life(), KeyOf(method), [target, method](Args... args) { (target->*method)(args...); });
    }
    // For one-line reactions. Only `RemoveAll` takes these out again.
    template <class Owner>
    void Add(Owner& owner, std::function<void(Args...)> reaction) {
        Add(owner.Life(), {}, std::move(reaction));
    }

    // Takes out every registration of this method of this owner.
    template <class Owner, class Base>
    void Remove(Owner& owner, void (Base::*method)(Args...)) {
        const MethodKey key = KeyOf(method);
        Silence([&](const Listener& listener) {
            return listener.owner == owner.Life() && listener.method == key;
        });
    }
    void RemoveAll(const Tracked& owner) {
        Silence([&](const Listener& listener) { return listener.owner == owner.Life(); });
    }
    void Clear() {
        Silence([](const Listener&) { return true; });
    }

    void Raise(Args... args) {
        ++raising;
        const std::size_t count = listeners.size();
        for (std::size_t i = 0; i < count; ++i) {
            if (!IsAlive(listeners[i].owner)) continue;
            // Held for the call: a listener that adds another may make the list move in memory.
            const Reaction reaction = listeners[i].reaction;
            (*reaction)(args...);
        }
        if (--raising == 0) Tidy();
    }

    bool HasListeners() const {
        for (const Listener& listener : listeners) {
            if (IsAlive(listener.owner)) return true;
        }
        return false;
    }

private:
    using MethodKey = std::array<unsigned char, 2 * sizeof(void*)>;
    using Reaction = std::shared_ptr<const std::function<void(Args...)>>;
    struct Listener {
        LifeHandle owner;
        MethodKey method;
        Reaction reaction;
    };

    void Add(LifeHandle owner, MethodKey method, std::function<void(Args...)> reaction) {
        // An event that is never raised, with owners that come and go, must not grow for ever.
        if (raising == 0 && listeners.size() == listeners.capacity()) Tidy();
        listeners.push_back(
            {owner, method, std::make_shared<const std::function<void(Args...)>>(std::move(reaction))});
    }

    template <class Method>
    static MethodKey KeyOf(Method method) {
        MethodKey key = {};
        static_assert(sizeof(method) <= sizeof(key));
        std::memcpy(key.data(), &method, sizeof(method));
        return key;
    }

    template <class Test>
    void Silence(Test matches) {
        for (Listener& listener : listeners) {
            if (matches(listener)) listener.owner = {};
        }
        if (raising == 0) Tidy();
    }
    void Tidy() {
        std::erase_if(listeners, [](const Listener& listener) { return !IsAlive(listener.owner); });
    }

    std::vector<Listener> listeners;
    int raising = 0;
};
