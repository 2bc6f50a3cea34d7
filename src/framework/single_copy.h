#pragma once

#include "engine/objects/object.h"

// Base of the managers that must never stand twice, like the one that saves: the first one made counts, a
// later copy destroys its own object. A class that overrides `Wake` calls this one first.
//
//     class PersistencyManager : public SingleCopy<PersistencyManager> { ... };
//     PersistencyManager::get()->SaveAll();
template <class T>
class SingleCopy : public Component {
public:
    // None before the first was made. Never searches.
    static T* get() { return static_cast<T*>(registered.Get()); }

    void Wake() override {
        if (!registered) registered = this;
        if (registered != this) Destroy(GetObject());
    }

private:
    static inline Ref<SingleCopy> registered;
};
