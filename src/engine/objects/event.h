#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <vector>

#include "engine/objects/tracked.h"

// An ordered list of listeners, called one after the other by `Raise`.
//
// A listener belongs to an owner and dies with it. During a call, listeners may be added and removed, and the
// event raised again: a removed listener is not called again, and a new one is first called by the next
// raise. A method that was added twice is called twice.
template <class... Args>
class Event {
public:
    template <class Owner, class Base>
    void Add(Owner& owner, void (Base::*method)(Args...)) {
        Base* target = &owner;
        Add(owner.Life(), KeyOf(method), [target, method](Args... args) { (target->*method)(args...); });
    }
    // For one-line reactions. Use `RemoveAll` to remove them: `Remove` does not find them.
    template <class Owner>
    void Add(Owner& owner, std::function<void(Args...)> reaction) {
        Add(owner.Life(), {}, std::move(reaction));
    }

    // Removes this owner's method, even if it was added more than once.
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
            // Keep the reaction alive during the call: a listener that adds another may move the list in
            // memory.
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
        // Without this, an event that is never raised would grow for ever while its listeners come and go.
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
