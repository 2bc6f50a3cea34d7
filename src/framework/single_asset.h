#pragma once

#include "engine/content/content.h"
#include "platform/log.h"

// The asset of a class that has only one, like the settings of the build. None, with an error in the log,
// when content holds none.
template <class T>
T* GetSingleAsset() {
    const std::vector<T*> all = AllAssets<T>();
    if (all.empty()) LogError("Could not find any instance");
    if (all.size() > 1) LogError("Found more than 1 instance of the singleton");
    return all.empty() ? nullptr : all.front();
}
