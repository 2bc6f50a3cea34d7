#include "records/characters/level_ruling.h"

#include <algorithm>

#include "engine/content/content.h"
#include "platform/log.h"
#include "records/characters/characters.h"

constexpr int levelsPastTheCap = 10;  // the last shard can lift a hero beyond the cap

const AssetClasses<LevelRulingSO, RankLevelsListSO> levelRulingClasses;

void LevelRulingSO::Fields(FieldList& fields) {
    fields("expByShardUpgrade", expByShardUpgrade);
    fields("expByLevelAugment", expByLevelAugment);
    fields("startingExpPromotion", startingExpPromotion);
    fields("expByLevelAugmentPromos", expByLevelAugmentPromos);
    fields("currencyCostByPromos", currencyCostByPromos);
    fields("goldCostByPromos", goldCostByPromos);
}

// The code that promotes heroes looks up prices and bonuses without checking that they exist.
void LevelRulingSO::Check(const ContentComplaint& complain) const {
    const std::size_t priced =
        std::min({expByLevelAugmentPromos.size(), currencyCostByPromos.size(), goldCostByPromos.size()});
    for (const CharacterUnitSO* character : AllAssets<CharacterUnitSO>()) {
        const LevelAttributeSO* levels = character->LevelAttributeSO;
        if (!levels) continue;
        const auto promotions =
            static_cast<int>(std::min(priced, character->ownedCharacterEffectsPromotions.size()));
        if (levels->maxLevel + promotions * levels->promotesLevelCap < levels->maxPromotionLevel) {
            complain("a promotion of " + character->ID + " has no price or no bonus");
        }
    }
}

void RankLevelSO::Fields(FieldList& fields) {
    fields("minLevelRank", minLevelRank);
    fields("maxLevelRank", maxLevelRank);
    fields("nameRank", nameRank);
    fields("rankSprite", rankSprite);
}

const RankLevelSO* RankLevelsListSO::Find(int level) const {
    const auto found = std::ranges::find_if(rankLevelsList, [&](const RankLevelSO& rank) {
        return rank.minLevelRank <= level && level <= rank.maxLevelRank;
    });
    return found == rankLevelsList.end() ? nullptr : &*found;
}

std::string RankLevelsListSO::ReturnLevelRankName(int level) const {
    if (const RankLevelSO* rank = Find(level)) return rank->nameRank;
    LogError("No rank name available!");
    return "";
}

std::string RankLevelsListSO::ReturnLevelRankSprite(int level) const {
    if (const RankLevelSO* rank = Find(level)) return rank->rankSprite;
    LogError("No rank sprite available!");
    return "";
}

void RankLevelsListSO::Fields(FieldList& fields) { fields("rankLevelsList", rankLevelsList); }

void RankLevelsListSO::Check(const ContentComplaint& complain) const {
    int lastLevel = 0;
    for (const CharacterUnitSO* character : AllAssets<CharacterUnitSO>()) {
        if (const LevelAttributeSO* levels = character->LevelAttributeSO) {
            lastLevel = std::max(lastLevel, levels->maxPromotionLevel + levelsPastTheCap);
        }
    }
    for (int level = 1; level <= lastLevel; ++level) {
        if (!Find(level)) return complain("rankLevelsList has none for level " + std::to_string(level));
    }
}
