#include "records/blessings.h"

namespace {
const AssetClasses<BlessingSO, BlessingsInstanceListSO> blessingClasses;
}

void BlessingSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("maxLevel", maxLevel);
    fields("blessingTime", blessingTime);
}

const BlessingInstance* BlessingsInstanceListSO::Find(const BlessingSO* model) const {
    for (const auto& blessing : GetItems()) {
        if (blessing->GetModel() == model) return blessing.get();
    }
    return nullptr;
}
