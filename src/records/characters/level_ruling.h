#pragma once

#include <string>
#include <vector>

#include "engine/content/asset.h"
#include "framework/idle_number.h"

// What the levels and promotions of characters take and give.
class LevelRulingSO : public Asset {
public:
    int expByShardUpgrade = 50;
    int expByLevelAugment = 4;                 // each level needs so much more than the last one
    int startingExpPromotion = 4;              // for the first level behind `maxLevel`
    std::vector<int> expByLevelAugmentPromos;  // the same rise after the first promotion, the second ...
    std::vector<int> currencyCostByPromos;     // of the first promotion, the second ...
    std::vector<IdleNumber> goldCostByPromos;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// "Sergeant": the title of a character between two levels, both included.
struct RankLevelSO {
    int minLevelRank = 0, maxLevelRank = 0;
    std::string nameRank, rankSprite;

    void Fields(FieldList& fields);
};

class RankLevelsListSO : public Asset {
public:
    std::vector<RankLevelSO> rankLevelsList;

    // Of the first rank that holds the level. Empty, with an error in the log, when none does.
    std::string ReturnLevelRankName(int level) const;
    std::string ReturnLevelRankSprite(int level) const;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;

private:
    const RankLevelSO* Find(int level) const;
};
