#pragma once

#include "engine/figures/world_figure.h"

// Tells where a unit's figure is.
class UnitAvatar : public Component {
public:
    Ref<WorldFigure> skeletonAnimation;

    WorldFigure* SkeletonAnimation() const { return skeletonAnimation.Get(); }
};
