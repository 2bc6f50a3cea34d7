#pragma once

#include "engine/figures/world_figure.h"

// Gives access to a unit's figure.
class UnitAvatar : public Component {
public:
    Ref<WorldFigure> skeletonAnimation;

    WorldFigure* SkeletonAnimation() const { return skeletonAnimation.Get(); }
};
