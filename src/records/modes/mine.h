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
    // The tile, and a stone's cracked one; or the four quarters of a reward spot, as a page is read.
    std::vector<std::string> tileSprites;
    std::string lootSprite;  // what lies in it, where its own picture does not show that
    Color tileColor;         // tints the picture
    Color chipColor;         // of what flies off at a hit

    char Letter() const { return ID.empty() ? ' ' : ID.front(); }
    bool IsOpen() const { return Letter() == 'E' || Letter() == 'R'; }
    bool IsReward() const;  // the prize of a reward spot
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

// One row of the depth table: how often each kind of tile comes.
struct TileValues {
    static constexpr std::size_t kinds = 20;

    int depth = 0;
    std::array<float, kinds> weights = {};  // content names them: "stoneTile", "gemReward"

    float GetWeight(char letter) const;  // 0 for a letter of no kind
    void Fields(FieldList& fields);
};

class MineTileProbabilitiesSO : public Asset {
public:
    std::vector<TileValues> tileProbabilities;  // from the top down

    // A row counts from just below its own depth down to that of the next.
    const TileValues& GetRow(int depth) const;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// What a milestone of either track gives: the first of these that it names.
struct MinePrize {
    float hoursQuantity = 0;  // of the idle chest's gold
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
    int targetAmount = 1;  // steps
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
    std::vector<MineTileSO*> MineFirstMetersPreset;  // six a row
    MineTileProbabilitiesSO* tileProbabilitiesSO = nullptr;
    MinePickaxeRewardSO* lastGemsReward = nullptr;  // comes again and again once the week's track is claimed
    ShopSectionSO* shopSection = nullptr;           // of the cards in chest tiles
    std::vector<ShopSectionSO*> permittedShopInstances;  // of the cards that milestones give

    std::shared_ptr<MineInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
// The player's one mine.
class MineInstance : public Instance<MineSO> {
public:
    MineTilesInstanceListSO mineTilesInstanceListSO;  // in grid order, six a row
    MineDepthRewardInstanceListSO mineDepthRewardInstanceListSO;
    MinePickaxeRewardInstanceListSO minePickaxeRewardInstanceListSO;
    int mineMaxDepth = 6;
    int minedTiles = 0;
    int rewardCounter = 0;  // rows since the last reward spot
};
class MineInstanceListSO : public InstanceListSO<MineInstance> {};

MineInstance& GetMine();

// From when pickaxes that grow back are counted.
class PickaxeRechargeSO : public SerializableDataAsset {
public:
    DateTime lastUpdateDateTime;
};

// A tile is destroyed, and counted in `minedTiles`.
Event<>& OnMinedTile();
