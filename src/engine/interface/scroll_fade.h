#pragma once

#include "engine/interface/scroll_view.h"

// Where more of a list lies beyond its upper or lower edge, it melts into the ground that it lies on. Call it
// when the view has its content.
void AddScrollFade(ScrollView& view);
