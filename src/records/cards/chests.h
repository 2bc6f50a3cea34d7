#pragma once

#include "framework/date_time.h"
#include "framework/instance.h"

class ChestInstance;

// The chest that fills while the player is away.
class ChestSO : public ModelSO<ChestInstance> {
public:
    float minTime = 0, maxTime = 0;  // minutes
    float offlineMultiplier = 0;

    void Fields(FieldList& fields) override;
};

class ChestInstance : public Instance<ChestSO> {
public:
    DateTime oldDate;           // last emptied
    float sessionPlaytime = 0;  // minutes
    DateTime lastBonusDate;
};
