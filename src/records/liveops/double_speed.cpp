#include "records/liveops/double_speed.h"

const AssetClasses<TimeAccelerationModelSO> doubleSpeedClasses;

void TimeAccelerationModelSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("time", time);
    fields("normalTimeScaleValue", normalTimeScaleValue);
    fields("newTimeScaleValue", newTimeScaleValue);
}

void TimeAccelerationModelSO::Check(const ContentComplaint& complain) const {
    if (time <= 0 || normalTimeScaleValue <= 0 || newTimeScaleValue <= 0)
        complain("time, normalTimeScaleValue and newTimeScaleValue must be above 0");
}
