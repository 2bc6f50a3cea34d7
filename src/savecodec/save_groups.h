#pragma once

#include <array>

#include "savecodec/element_list.h"

// What the player's state is made of, group by group, in the order of the save text.
struct SaveGroupDescription {
    SaveGroup group;
    void (*visit)(ElementList& elements);  // writes the state, or fills it from the group's text
};
extern const std::array<SaveGroupDescription, saveGroupCount> saveGroups;
