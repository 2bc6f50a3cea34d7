#pragma once

#include "engine/interface/scroll_view.h"

// Lets a list fade into its background at the upper or lower edge while there is more beyond it. Call this
// after adding the view's content.
void AddScrollFade(ScrollView& view);
