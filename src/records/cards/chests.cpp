#include "records/cards/chests.h"

#include "engine/content/content.h"

const AssetClasses<ChestSO> chestClasses;

void ChestSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("minTime", minTime);
    fields("maxTime", maxTime);
    fields("offlineMultiplier", offlineMultiplier);
}
