#pragma once

#include <string>
#include <vector>

#include "engine/content/content.h"

class EnemyUnitModelSO;
class ModularSkinSO;

// How a civilian moves: names of animations in the skeleton's folder "Civilian/".
class HumanAnimationSO : public Asset {
public:
    std::vector<std::string> runAnimationList, idleAnimationList;
    float RunAnimationSpeed = 1;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// One look of the people who wait to be rescued.
class HumanUnitSO : public Asset {
public:
    class ModularSkinSO* ModularSkinSO = nullptr;
    HumanAnimationSO* AnimationConstraintSO = nullptr;
    float Speed = 3;  // world units a second, in survival
    EnemyUnitModelSO* EnemyModelToTransform = nullptr;

    void Fields(FieldList& fields) override;
};
