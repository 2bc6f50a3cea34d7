#pragma once

#include <string>
#include <vector>

#include "engine/content/asset.h"
#include "framework/idle_number.h"

// What characters' levels and promotions cost, and what a shard is worth.
class LevelRulingSO : public Asset {
public:
    int expByShardUpgrade = 50;
    int expByLevelAugment = 4;                 // each level needs this much more than the last one
    int startingExpPromotion = 4;              // experience for the first level after `maxLevel`
    std::vector<int> expByLevelAugmentPromos;  // `expByLevelAugment` after each promotion
    std::vector<int> currencyCostByPromos;     // price of the first promotion, the second ...
    std::vector<IdleNumber> goldCostByPromos;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// A title such as "Sergeant", for all levels from `minLevelRank` to `maxLevelRank`.
struct RankLevelSO {
    int minLevelRank = 0, maxLevelRank = 0;
    std::string nameRank, rankSprite;

    void Fields(FieldList& fields);
};

class RankLevelsListSO : public Asset {
public:
    std::vector<RankLevelSO> rankLevelsList;

    // Both look up the first rank that includes this level. If there is none, they log an error and return an
    // empty text.
    std::string ReturnLevelRankName(int level) const;
    std::string ReturnLevelRankSprite(int level) const;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;

private:
    const RankLevelSO* Find(int level) const;
};
