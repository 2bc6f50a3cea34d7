#pragma once

#include "records/new_instances.h"

class BlessingInstance;

// A bonus that rewarded videos bring, for a while or for good.
class BlessingSO : public ModelSO<BlessingInstance> {
public:
    int maxLevel = 60;
    float blessingTime = 0;  // seconds

    void Fields(FieldList& fields) override;
};

class BlessingInstance : public Instance<BlessingSO> {
public:
    float level = 1;
    bool isActive = false;
    float currentBlessingCooldown = 0;  // seconds left
    bool autoBlessingActive = false;
    float currentBlessingValue = 0;  // 0.1 is +10 %

    void Initialize();  // as a new player has it
};

// The player's blessings, one of each.
class BlessingsInstanceListSO : public InstanceListSO<BlessingInstance> {
public:
    const BlessingInstance* Find(const BlessingSO* model) const;  // or none
};
