#pragma once

#include <string>
#include <vector>

#include "engine/figures/figure.h"
#include "engine/objects/object.h"
#include "visuals/force.h"

class HumanAnimationSO;
class ModularSkinSO;

// Dresses a civilian and lets him run or stand, each time with an animation drawn from his set. Its object
// holds a SkinSetupExecutor.
class HumanAnimationExecutor : public Component {
public:
    TrackHandle TrackEntry;
    bool IsRunning = false;

    void SetSkeleton(Figure& skeleton, const ModularSkinSO& skin, const HumanAnimationSO& animations);
    void SetHuman(const HumanAnimationSO& animations) { humanAnimationSO = &animations; }

    // An index outside the list means any.
    void Idle(Force force, int forcedIndex = -1);
    void Run(int forcedIndex = -1);
    void Smile();  // the fright leaves his face

private:
    void PlayAny(const std::vector<std::string>& names, int forcedIndex, float timeScale);

    Ref<Figure> skeletonAnimation;
    const ModularSkinSO* modularSkinSO = nullptr;
    const HumanAnimationSO* humanAnimationSO = nullptr;
};
