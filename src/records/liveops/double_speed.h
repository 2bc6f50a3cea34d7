#pragma once

#include "framework/serializable_data_asset.h"

class TimeAccelerationModelSO : public SerializableDataAsset {
public:
    float time = 600;  // seconds of one use
    float normalTimeScaleValue = 1, newTimeScaleValue = 2;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// The player's double game speed.
class TimeAccelerationInstance : public SerializableDataAsset {
public:
    static constexpr int usesPerDay = 6;

    float timePassed = 0;  // seconds of the running one
    bool timeAccelerating = false;
    int remainingUses = usesPerDay;  // today
    bool permanentAcceleration = false;

    void SubstractUsage() { --remainingUses; }
    void ResetRemainingUses() { remainingUses = usesPerDay; }
};
