#pragma once

#include "engine/interface/build.h"

// Pieces that show the numbers of a side mode.

// Adds a card with a word on the left and a large value in the middle. Returns the value's label.
Label& AddValueRow(Parent parent, const Place& place, const std::string& name);
// Adds a card with a word above a large value. Returns the value's label.
Label& AddValueTile(Parent parent, const Place& place, const std::string& name);

// Returns the amount with an icon in front of it.
std::string WithIcon(const std::string& icon, const std::string& amount);
