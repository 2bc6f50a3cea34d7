#include "records/liveops/vip.h"

const AssetClasses<VIPLevelSO> vipClasses;

void VIPLevelSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("maxExperience", maxExperience);
    fields("numericLevelRepresentation", numericLevelRepresentation);
    fields("extraDungeonAds", extraDungeonAds);
    fields("extraMinePickaxes", extraMinePickaxes);
    fields("extraSpecialOpsEnergy", extraSpecialOpsEnergy);
    fields("vipRoulettePulls", vipRoulettePulls);
}
