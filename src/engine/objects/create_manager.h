#pragma once

#include <string>
#include <utility>

#include "engine/objects/object.h"

// Creates a manager on an object of its own, at the top of the current scene. `Singleton<T>::get()` finds it.
template <class T>
void CreateManager(std::string name) {
    Create(std::move(name), nullptr, [](Object& object) { object.Add<T>(); });
}
