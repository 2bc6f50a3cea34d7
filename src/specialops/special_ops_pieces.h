#pragma once

#include "engine/interface/build.h"
#include "engine/interface/view_container.h"

// Pieces that the map, the cards and the runs share.

// Adds an amount in a dark pill, with its icon at the left end. The text jumps when `ShowCount` changes it.
Label& AddCount(Parent parent, const Place& place, const std::string& icon, const std::string& name);
void ShowCount(Label& label, const std::string& text);

// Adds a round mark for a wave or a milestone on a bar.
Frame& AddWaveMark(Parent parent, const Place& place, Color color, const std::string& icon);

// Adds this many stars side by side, in the middle of the place.
std::vector<Image*> AddStarRow(Parent parent, const Place& place, int count, float gap = 0);
void LightStars(const std::vector<Image*>& stars, int lit);

// Lets a part of the map fade in and out when the map zooms.
ViewContainer& AddFading(Parent part, ViewContainer::State state = ViewContainer::State::Hidden);
