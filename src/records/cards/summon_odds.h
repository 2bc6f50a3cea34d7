#pragma once

#include "records/cards/cards.h"

// The odds for each level of a summon section, as sent by the server.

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

    int ClampLevel(int level) const;  // limits a level to those in the table
    // Returns the odds at the clamped level. If they are missing or all 0, every card is Common.
    RarityOdds GetLevelConfigurationsOf(int level) const;
    RaritySO* GetTargetRarity(int currentLevel) const;  // draws the rarity of one card
    RaritySO* GetLastRarity(int currentLevel) const;    // the highest that this level can give

    void Fields(FieldList& fields) override;
};

// A draw picks one place from a pool. Each rarity has a whole number of places, so one that should have less
// than a single place is never drawn.
constexpr float summonPlacesPerPercent = 100;
int CountPlaces(float percentage, float placesPerPercent = summonPlacesPerPercent);
RaritySO* DrawRarity(const RarityOdds& odds, float placesPerPercent);  // null if the pool is empty
