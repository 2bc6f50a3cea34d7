#pragma once

#include <functional>
#include <random>
#include <string>
#include <vector>

#include "records/save_text.h"

// One value that a save must keep, read and changed without the codec.
struct SavedValue {
    SaveGroup group;
    std::function<std::string()> read;
    std::function<void(std::mt19937& random)> change;  // to a random value
};

// Returns such values from almost every group, for the player who is in memory now.
std::vector<SavedValue> ListSavedValues();
