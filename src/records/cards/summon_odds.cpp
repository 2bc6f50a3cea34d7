#include "records/cards/summon_odds.h"

#include <algorithm>

#include "engine/content/content.h"
#include "engine/random.h"

namespace {

const AssetClasses<SummonProbabilityConfigurationSO> oddsClasses;

int CountPool(const RarityOdds& odds, float placesPerPercent) {
    int places = 0;
    for (const auto& entry : odds) places += CountPlaces(entry.targetRarityPercentage, placesPerPercent);
    return places;
}

RarityOdds GetCommonOnly() {
    std::vector<RaritySO*> rarities = AllAssets<RaritySO>();
    std::ranges::sort(rarities, {}, &RaritySO::tierRarity);
    RarityOdds odds;
    for (RaritySO* rarity : rarities) odds.push_back({rarity, odds.empty() ? 100.0f : 0.0f});
    return odds;
}

}  // namespace

int CountPlaces(float percentage, float placesPerPercent) {
    constexpr float slack = 0.002f;   // makes up for percentages that a float stores slightly too low
    constexpr float highest = 10000;  // for percentages from the server: the pool must fit an int
    return percentage > 0 ? static_cast<int>(std::min(percentage, highest) * placesPerPercent + slack) : 0;
}

RaritySO* DrawRarity(const RarityOdds& odds, float placesPerPercent) {
    int place = RandomInt(0, CountPool(odds, placesPerPercent));
    for (const auto& entry : odds) {
        place -= CountPlaces(entry.targetRarityPercentage, placesPerPercent);
        if (place < 0) return entry.targetRarity;
    }
    return nullptr;
}

int SummonProbabilityConfigurationSO::ClampLevel(int level) const {
    return std::max(std::min(level, static_cast<int>(LevelConfigurations.size())), 1);
}

RarityOdds SummonProbabilityConfigurationSO::GetLevelConfigurationsOf(int level) const {
    const auto row =
        std::ranges::find(LevelConfigurations, ClampLevel(level), &SummonLevelConfiguration::level);
    const bool canDraw = row != LevelConfigurations.end() &&
                         CountPool(row->rarityPercentageConfigurations, summonPlacesPerPercent) > 0;
    return canDraw ? row->rarityPercentageConfigurations : GetCommonOnly();
}

RaritySO* SummonProbabilityConfigurationSO::GetTargetRarity(int currentLevel) const {
    return DrawRarity(GetLevelConfigurationsOf(currentLevel), summonPlacesPerPercent);
}

RaritySO* SummonProbabilityConfigurationSO::GetLastRarity(int currentLevel) const {
    RaritySO* last = nullptr;
    for (const auto& entry : GetLevelConfigurationsOf(currentLevel)) {
        if (entry.targetRarityPercentage > 0) last = entry.targetRarity;
    }
    return last;
}

void SummonRarityPercentageConfiguration::Fields(FieldList& fields) {
    fields("targetRarity", targetRarity);
    fields("targetRarityPercentage", targetRarityPercentage);
}

void SummonLevelConfiguration::Fields(FieldList& fields) {
    fields("level", level);
    fields("rarityPercentageConfigurations", rarityPercentageConfigurations);
}

void SummonProbabilityConfigurationSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("LevelConfigurations", LevelConfigurations);
}
