#include "records/modes/mine.h"

const AssetClasses<MineTileSO, MineDepthRewardSO, MinePickaxeRewardSO, MineSO, MineInstanceListSO>
    mineClasses;

std::shared_ptr<MineTileInstance> MineTileSO::GetInstance() {
    auto tile = std::make_shared<MineTileInstance>();
    tile->currentHealth = tileHealth;
    return tile;
}

void MineTileSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("tileHealth", tileHealth);
}

std::shared_ptr<MineInstance> MineSO::GetInstance() {
    auto mine = std::make_shared<MineInstance>();
    mine->mineTilesInstanceListSO.SetInstances(GetNewInstances(MineFirstMetersPreset));
    mine->mineDepthRewardInstanceListSO.Complete();
    mine->minePickaxeRewardInstanceListSO.Complete();
    return mine;
}

void MineSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("MineFirstMetersPreset", MineFirstMetersPreset);
}

Event<>& OnMinedTile() {
    static Event<> event;
    return event;
}
