#pragma once

#include "framework/serializable_data_asset.h"

class TimeAccelerationModelSO : public SerializableDataAsset {
public:
    float time = 600;  // how long one use lasts, in seconds
    float normalTimeScaleValue = 1, newTimeScaleValue = 2;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// The player's double game speed.
class TimeAccelerationInstance : public SerializableDataAsset {
public:
    static constexpr int usesPerDay = 6;

    float timePassed = 0;  // elapsed seconds of the current use
    bool timeAccelerating = false;
    int remainingUses = usesPerDay;  // left for today
    bool permanentAcceleration = false;

    void SubstractUsage() { --remainingUses; }
    void ResetRemainingUses() { remainingUses = usesPerDay; }
};
