#include "records/player/unlocking.h"

#include "records/specialops/special_ops.h"
#include "records/stats/statistics.h"

const AssetClasses<UnlockeableSlotSO> lockClasses;

void UnlockingSpecification::Fields(FieldList& fields) {
    fields("wayToUnlock", wayToUnlock);
    fields("Quest", Quest);
    fields("Level", Level);
    fields("CheckWave", CheckWave);
    fields.Optional("StatRequired", StatRequired);
    fields("StatLevel", StatLevel);
    fields.Optional("specialOpsMap", specialOpsMap);
    fields.Optional("specialOpsZone", specialOpsZone);
    fields.Optional("specialOpsLevel", specialOpsLevel);
}

void UnlockeableSlotSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("UnlockingSpecification", UnlockingSpecification);
}

void UnlockeableSlotSO::Check(const ContentComplaint& complain) const {
    const class UnlockingSpecification& lock = UnlockingSpecification;
    switch (lock.wayToUnlock) {
        case UnlockingTypeSO::None:
            complain("wayToUnlock is missing: it would never open");
            break;
        case UnlockingTypeSO::Quest:
            break;
        case UnlockingTypeSO::Level:
            if (!lock.Level.currentLevelDifficulty) complain("Level names no difficulty");
            break;
        case UnlockingTypeSO::Stat:
            if (!lock.StatRequired) complain("StatRequired is missing: it would never open");
            break;
        case UnlockingTypeSO::SOpsLevel:
            if (!lock.specialOpsMap || !lock.specialOpsZone || !lock.specialOpsLevel) {
                complain("needs specialOpsMap, specialOpsZone and specialOpsLevel");
            }
            break;
    }
}
