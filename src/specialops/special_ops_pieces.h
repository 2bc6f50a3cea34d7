#pragma once

#include "engine/interface/build.h"
#include "engine/interface/view_container.h"

// What the map, the cards and the runs all show.

// An amount in a dark pill, with its icon on the left end. It jumps when `ShowCount` changes it.
Label& AddCount(Parent parent, const Place& place, const std::string& icon, const std::string& name);
void ShowCount(Label& label, const std::string& text);

// A round mark on a line of waves.
Frame& AddWaveMark(Parent parent, const Place& place, Color color, const std::string& icon);

// So many stars side by side, in the middle of the place.
std::vector<Image*> AddStarRow(Parent parent, const Place& place, int count, float gap = 0);
void LightStars(const std::vector<Image*>& stars, int lit);

// Lets a part of the map come and go with its zoom.
ViewContainer& AddFading(Parent part, ViewContainer::State state = ViewContainer::State::Hidden);
