#pragma once

#include <array>

#include "framework/date_time.h"
#include "records/player/resources.h"

class MineDepthRewardInstance;
class MineInstance;
class MinePickaxeRewardInstance;
class MineTileInstance;
class ShopSectionSO;

constexpr int mineWidth = 6;  // tiles in a row

// A kind of tile; its ID is one letter.
class MineTileSO : public ModelSO<MineTileInstance> {
public:
    int tileHealth = 1;
    // Earth has several pictures to choose from, and stone has a second one for when it is cracked. A reward
    // spot has one for each quarter: upper left, upper right, lower left and lower right.
    std::vector<std::string> tileSprites;
    std::string lootSprite;  // what is inside, if the picture above does not show it
    Color tileColor;         // tints the picture
    Color chipColor;         // tints the chips that fly off when it is hit

    char Letter() const { return ID.empty() ? ' ' : ID.front(); }
    bool IsOpen() const { return Letter() == 'E' || Letter() == 'R'; }
    bool IsReward() const;  // whether this is the prize of a reward spot
    bool IsInSpot() const { return Letter() == 'R' || IsReward(); }

    std::shared_ptr<MineTileInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
class MineTileInstance : public Instance<MineTileSO> {
public:
    int currentHealth = 0;
    bool tileKilled = false;

    bool IsOpen() const { return GetModel()->IsOpen(); }
    void DoDamage(int damage);
};
using MineTileList = std::vector<std::shared_ptr<MineTileInstance>>;
class MineTilesInstanceListSO : public CollectionSO<std::shared_ptr<MineTileInstance>> {};

// One row of the depth table: how frequent each kind of tile is.
struct TileValues {
    static constexpr std::size_t kinds = 20;

    int depth = 0;
    std::array<float, kinds> weights = {};  // by kind; content files name them "stoneTile", "gemReward" ...

    float GetWeight(char letter) const;  // 0 for an unknown letter
    void Fields(FieldList& fields);
};

class MineTileProbabilitiesSO : public Asset {
public:
    std::vector<TileValues> tileProbabilities;  // from the top down

    // Returns the row for this depth. A row applies from just below its own depth down to that of the next
    // row.
    const TileValues& GetRow(int depth) const;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// The reward of a milestone in either track. Only the first of these fields that is set counts.
struct MinePrize {
    float hoursQuantity = 0;  // hours of the idle chest's gold
    int summonQuantity = 0;
    int promotionManualQuantity = 0;
    Specification reward;

    bool IsIdleGoldReward() const { return hoursQuantity > 0; }
    bool IsChestReward() const { return summonQuantity > 0; }
    bool IsPromotionManualReward() const { return promotionManualQuantity > 0; }
    void Fields(FieldList& fields);
};

class MineDepthRewardSO : public ModelSO<MineDepthRewardInstance> {
public:
    int depth = 0;
    MinePrize prize;

    void Fields(FieldList& fields) override;
};
class MineDepthRewardInstance : public Instance<MineDepthRewardSO> {
public:
    bool isCompleted = false, isClaimed = false;
};
class MineDepthRewardInstanceListSO : public InstanceListSO<MineDepthRewardInstance> {};

class MinePickaxeRewardSO : public ModelSO<MinePickaxeRewardInstance> {
public:
    int targetAmount = 1;  // steps to this reward; using a tool counts as one or more
    MinePrize prize;

    void Fields(FieldList& fields) override;
};
class MinePickaxeRewardInstance : public Instance<MinePickaxeRewardSO> {
public:
    int currentValue = 0;
    bool isCompleted = false, isClaimed = false;

    void AddStep(int value);
    void Reset();
};
class MinePickaxeRewardInstanceListSO : public InstanceListSO<MinePickaxeRewardInstance> {};

class MineSO : public ModelSO<MineInstance> {
public:
    std::vector<MineTileSO*> MineFirstMetersPreset;  // row by row, six tiles each
    MineTileProbabilitiesSO* tileProbabilitiesSO = nullptr;
    MinePickaxeRewardSO* lastGemsReward = nullptr;       // repeats once the week's track is claimed
    ShopSectionSO* shopSection = nullptr;                // for the cards in chest tiles
    std::vector<ShopSectionSO*> permittedShopInstances;  // for the cards that milestones give

    std::shared_ptr<MineInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
// The player's one mine.
class MineInstance : public Instance<MineSO> {
public:
    MineTilesInstanceListSO mineTilesInstanceListSO;  // row by row, six tiles each
    MineDepthRewardInstanceListSO mineDepthRewardInstanceListSO;
    MinePickaxeRewardInstanceListSO minePickaxeRewardInstanceListSO;
    int mineMaxDepth = 6;
    int minedTiles = 0;
    int rewardCounter = 0;  // rows since the last reward spot
};
class MineInstanceListSO : public InstanceListSO<MineInstance> {};

MineInstance& GetMine();

// When the current recharge period of the pickaxes began.
class PickaxeRechargeSO : public SerializableDataAsset {
public:
    DateTime lastUpdateDateTime;
};

// Raised when a tile has been counted in `minedTiles`.
Event<>& OnMinedTile();
