#include "records/upgrades/blessings.h"

const AssetClasses<BlessingSO, BlessingsInstanceListSO> blessingClasses;

void BlessingSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("maxLevel", maxLevel);
    fields("blessingTime", blessingTime);
}

void BlessingInstance::Initialize() {
    // Those with few levels belong to the VIP status and always run.
    const bool runsForever = GetModel()->maxLevel == 10;
    level = runsForever ? 0 : 1;
    isActive = runsForever;
    autoBlessingActive = false;
    currentBlessingCooldown = GetModel()->blessingTime;
}

const BlessingInstance* BlessingsInstanceListSO::Find(const BlessingSO* model) const {
    for (const auto& blessing : GetItems()) {
        if (blessing->GetModel() == model) return blessing.get();
    }
    return nullptr;
}
