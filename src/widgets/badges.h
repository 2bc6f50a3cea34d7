#pragma once

#include "widgets/pieces.h"

// Red dots by name. Their state lives apart from all views, so a window that is built later is right at once.
// Names are routes: while "Hero/Skills" is on, so is "Hero", and the dots lead the player there.
void SetBadge(std::string_view name, bool on);
bool IsBadgeOn(std::string_view name);

// A mark on the upper right corner of `parent` that is seen while the badge of this name is on.
Object& AddNamedBadge(Parent parent, std::string name, float size = 46, Badge look = Badge::Alert);
