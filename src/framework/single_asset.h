#pragma once

#include "engine/content/content.h"
#include "platform/log.h"

// Returns the asset of a class that has only one, such as the build settings. If content has none, logs an
// error and returns null.
template <class T>
T* GetSingleAsset() {
    const std::vector<T*> all = AllAssets<T>();
    if (all.empty()) LogError("Could not find any instance");
    if (all.size() > 1) LogError("Found more than 1 instance of the singleton");
    return all.empty() ? nullptr : all.front();
}
