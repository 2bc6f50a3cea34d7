#pragma once

#include "engine/objects/object.h"

// The base of managers that must not exist twice, such as the one that saves. The first one stays; a later
// copy destroys its own object. A class that overrides `Wake` must call this `Wake` first.
//
//     class PersistencyManager : public SingleCopy<PersistencyManager> { ... };
//     PersistencyManager::get()->SaveAll();
template <class T>
class SingleCopy : public Component {
public:
    // Returns null until the first one is created. Never searches for one.
    static T* get() { return static_cast<T*>(registered.Get()); }

    void Wake() override {
        if (!registered) registered = this;
        if (registered != this) Destroy(GetObject());
    }

private:
    static inline Ref<SingleCopy> registered;
};
