#pragma once

#include "engine/objects/event.h"
#include "framework/instance.h"

class VIPLevelInstance;

class VIPLevelSO : public ModelSO<VIPLevelInstance> {
public:
    int maxExperience = 0;
    int numericLevelRepresentation = 0;
    int extraDungeonAds = 0;
    int extraMinePickaxes = 0;
    int extraSpecialOpsEnergy = 0;
    int vipRoulettePulls = 0;

    bool HasOptimizeButton() const { return numericLevelRepresentation > 1; }
    bool HasVipRoulette() const { return numericLevelRepresentation > 2; }

    void Fields(FieldList& fields) override;
};

// The VIP level that the player's purchases have reached. Calculated again at every start.
class VIPLevelInstance : public Instance<VIPLevelSO> {
public:
    int currentExperience = 0;
};

// The player's VIP level with its benefits. Until the purchases have been counted, it is 0 and gives nothing.
const VIPLevelSO& GetVipLevel();
int GetVipExperience();
// Raised when the level has been calculated, after the start and after every purchase: the benefits may have
// changed.
Event<>& OnVipCalculated();
