#include "records/liveops/vip.h"

#include "records/player/player.h"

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

const VIPLevelSO& GetVipLevel() {
    static const VIPLevelSO none;
    const PlayerGameplayDataInstance* player = GetPlayerData();
    return player && player->VIPLevelInstance ? *player->VIPLevelInstance->GetModel() : none;
}

int GetVipExperience() {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    return player && player->VIPLevelInstance ? player->VIPLevelInstance->currentExperience : 0;
}

Event<>& OnVipCalculated() {
    static Event<> event;
    return event;
}
