#pragma once

#include "framework/serializable_data_asset.h"

// The player's double game speed.
class TimeAccelerationInstance : public SerializableDataAsset {
public:
    static constexpr int usesPerDay = 6;

    float timePassed = 0;  // seconds of the running one
    bool timeAccelerating = false;
    int remainingUses = usesPerDay;  // today
    bool permanentAcceleration = false;

    void ResetRemainingUses() { remainingUses = usesPerDay; }
};
