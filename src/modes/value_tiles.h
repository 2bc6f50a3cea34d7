#pragma once

#include "engine/interface/build.h"

// How a side mode tells its numbers.

// A card with a word at its left and a large value in its middle. Answers the value.
Label& AddValueRow(Parent parent, const Place& place, const std::string& name);
// A card with a word above a large value. Answers the value.
Label& AddValueTile(Parent parent, const Place& place, const std::string& name);

// An amount behind its icon.
std::string WithIcon(const std::string& icon, const std::string& amount);
