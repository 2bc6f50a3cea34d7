#include "records/summons.h"

namespace {
const AssetClasses<ShopSectionSO, ShopSectionInstanceListSO, SummonProbabilityConfigurationSO> summonClasses;
}

std::shared_ptr<ShopSectionInstance> ShopSectionSO::GetInstance() {
    auto section = std::make_shared<ShopSectionInstance>();
    section->levelAttributeInstance = MakeLevel(sectionLevel);
    return section;
}

void ShopSectionSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("sectionName", sectionName);
    fields("shopSectionFormula", shopSectionFormula);
    fields("sectionLevel", sectionLevel);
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
