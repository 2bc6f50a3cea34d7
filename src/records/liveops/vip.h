#pragma once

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

    void Fields(FieldList& fields) override;
};

// The level that the player's purchases have reached; worked out anew in every run.
class VIPLevelInstance : public Instance<VIPLevelSO> {};
