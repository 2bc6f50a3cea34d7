#pragma once

#include "widgets/pieces.h"

// Red dots by name. Their state is kept apart from all windows, so a window that is built later shows the
// right dots immediately. Names are paths: while "Hero/Skills" is on, so is "Hero", to lead the player there.
// A colon separates several reasons for one dot: "Camp/Mine:Depth" and "Camp/Mine:Tools".
void SetBadge(std::string_view name, bool on);
bool IsBadgeOn(std::string_view name);

// Adds a mark to the upper right corner of `parent`, visible while the badge with this name is on.
Object& AddNamedBadge(Parent parent, std::string name, float size = 46, Badge look = Badge::Alert);

// Returns the names that were given to `SetBadge`, but to no mark. After every window has been opened, those
// that are left are misspelt.
std::vector<std::string> ListBadgesWithoutMark();
