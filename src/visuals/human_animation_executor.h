#pragma once

#include <string>
#include <vector>

#include "engine/figures/figure.h"
#include "engine/objects/object.h"
#include "visuals/force.h"

class HumanAnimationSO;
class ModularSkinSO;

// Dresses a civilian and makes him run or stand, each time with a random animation from his set. Needs a
// SkinSetupExecutor on the same object.
class HumanAnimationExecutor : public Component {
public:
    TrackHandle TrackEntry;
    bool IsRunning = false;

    void SetSkeleton(Figure& skeleton, const ModularSkinSO& skin, const HumanAnimationSO& animations);
    void SetHuman(const HumanAnimationSO& animations) { humanAnimationSO = &animations; }

    // An index outside the list chooses a random animation.
    void Idle(Force force, int forcedIndex = -1);
    void Run(int forcedIndex = -1);
    void Smile();  // the civilian stops looking frightened

private:
    void PlayAny(const std::vector<std::string>& names, int forcedIndex, float timeScale);

    Ref<Figure> skeletonAnimation;
    const ModularSkinSO* modularSkinSO = nullptr;
    const HumanAnimationSO* humanAnimationSO = nullptr;
};
