#pragma once

#include "framework/instance.h"
#include "records/battle/campaign.h"

class InteractiveLevelSO;
class InteractiveMapSO;
class InteractiveZoneSO;
class StatisticSO;

// How a lock opens.
enum class UnlockingTypeSO { None, Quest, Level, Stat, SOpsLevel };
inline EnumNames NamesOf(UnlockingTypeSO) { return {"None", "Quest", "Level", "Stat", "SOpsLevel"}; }

// What must be reached before something opens. Only the fields for `wayToUnlock` count. UnlockingManager
// checks the condition.
class UnlockingSpecification {
public:
    UnlockingTypeSO wayToUnlock = UnlockingTypeSO::None;
    int Quest = 1;
    GlobalLevelProgression Level;
    bool CheckWave = false;  // also requires the wave in `Level`
    StatisticSO* StatRequired = nullptr;
    int StatLevel = 0;  // the required level plus one
    InteractiveMapSO* specialOpsMap = nullptr;
    InteractiveZoneSO* specialOpsZone = nullptr;
    InteractiveLevelSO* specialOpsLevel = nullptr;

    int GetOpeningStatLevel() const { return StatLevel - 1; }
    void Fields(FieldList& fields);
};

class UnlockeableSlotInstance;

// The lock of a feature, a statistic or an equipment slot.
class UnlockeableSlotSO : public ModelSO<UnlockeableSlotInstance> {
public:
    class UnlockingSpecification UnlockingSpecification;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// Remembers that a lock has opened. Not saved.
class UnlockeableSlotInstance : public Instance<UnlockeableSlotSO> {
public:
    bool isUnlocked = false;
};
