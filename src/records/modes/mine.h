#pragma once

#include "framework/date_time.h"
#include "records/new_instances.h"

class MineDepthRewardInstance;
class MineInstance;
class MinePickaxeRewardInstance;
class MineTileInstance;

// A kind of tile; its ID is one letter.
class MineTileSO : public ModelSO<MineTileInstance> {
public:
    int tileHealth = 1;

    std::shared_ptr<MineTileInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
};
class MineTileInstance : public Instance<MineTileSO> {
public:
    int currentHealth = 0;
    bool tileKilled = false;
    int pos = 0;
};
class MineTilesInstanceListSO : public CollectionSO<std::shared_ptr<MineTileInstance>> {};

class MineDepthRewardSO : public ModelSO<MineDepthRewardInstance> {};
class MineDepthRewardInstance : public Instance<MineDepthRewardSO> {
public:
    bool isCompleted = false, isClaimed = false;
};
class MineDepthRewardInstanceListSO : public InstanceListSO<MineDepthRewardInstance> {};

class MinePickaxeRewardSO : public ModelSO<MinePickaxeRewardInstance> {};
class MinePickaxeRewardInstance : public Instance<MinePickaxeRewardSO> {
public:
    int currentValue = 0;
    bool isCompleted = false, isClaimed = false;
};
class MinePickaxeRewardInstanceListSO : public InstanceListSO<MinePickaxeRewardInstance> {};

class MineSO : public ModelSO<MineInstance> {
public:
    std::vector<MineTileSO*> MineFirstMetersPreset;  // six a row

    std::shared_ptr<MineInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
};
// The player's one mine.
class MineInstance : public Instance<MineSO> {
public:
    MineTilesInstanceListSO mineTilesInstanceListSO;  // in grid order, six a row
    MineDepthRewardInstanceListSO mineDepthRewardInstanceListSO;
    MinePickaxeRewardInstanceListSO minePickaxeRewardInstanceListSO;
    int mineMaxDepth = 6;
    int minedTiles = 0;
};
class MineInstanceListSO : public InstanceListSO<MineInstance> {};

// From when pickaxes that grow back are counted.
class PickaxeRechargeSO : public SerializableDataAsset {
public:
    DateTime lastUpdateDateTime;
};

// A tile is destroyed, and counted in `minedTiles`.
Event<>& OnMinedTile();
