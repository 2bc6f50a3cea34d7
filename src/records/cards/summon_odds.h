#pragma once

#include "records/cards/cards.h"

// The odds of each section level. The server sends them.

class SummonRarityPercentageConfiguration {
public:
    RaritySO* targetRarity = nullptr;
    float targetRarityPercentage = 0;
    void Fields(FieldList& fields);
};
using RarityOdds = std::vector<SummonRarityPercentageConfiguration>;

class SummonLevelConfiguration {
public:
    int level = 0;
    RarityOdds rarityPercentageConfigurations;
    void Fields(FieldList& fields);
};

class SummonProbabilityConfigurationSO : public SerializableDataAsset {
public:
    std::vector<SummonLevelConfiguration> LevelConfigurations;

    int ClampLevel(int level) const;  // to the rows there are
    // The row of the clamped level. Without one, or with nothing in it to draw, all cards are Common.
    RarityOdds GetLevelConfigurationsOf(int level) const;
    RaritySO* GetTargetRarity(int currentLevel) const;  // draws the rarity of one card
    RaritySO* GetLastRarity(int currentLevel) const;    // the highest that the level can give

    void Fields(FieldList& fields) override;
};

// A draw is one place out of a pool in which each rarity has whole places: what is less than one never comes.
constexpr float summonPlacesPerPercent = 100;
int CountPlaces(float percentage, float placesPerPercent = summonPlacesPerPercent);
RaritySO* DrawRarity(const RarityOdds& odds, float placesPerPercent);  // none out of an empty pool
