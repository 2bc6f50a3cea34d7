#include "records/cards/summons.h"

#include "framework/remote_config_manager.h"

const AssetClasses<ShopSectionSO, ShopSectionInstanceListSO, SummonProbabilityConfigurationSO> summonClasses;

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

void ShopSectionInstanceListSO::SetupShopSections() {
    for (const auto& section : GetItems()) {
        section->isUnlocked = section->isNotifying = section->isOnCooldown = false;
        LevelAttributeInstance& level = *section->levelAttributeInstance;
        level.currentAmount = 0;
        const CardFormulaSO* formula = section->GetModel()->shopSectionFormula;
        if (formula && !formula->formulaUnits.empty()) {
            level.currentLevel = formula->formulaUnits.front().level;
            level.targetAmount = formula->formulaUnits.front().cardsNeeded;
        }
        section->adSummonTarget = 11;
        const bool sellsTags = section->GetModel()->sectionName == "TAGS";
        const char* tries = sellsTags ? "ShopTags_Ads" : "ShopGearSkillCompanion_Ads";
        section->dailyAdTries = static_cast<int>(RemoteConfigManager::GetValue(tries).AsNumber());
        section->pityAccumulated = 0;
        section->disabledTimeLimit = TarselDateTimeParser::DateTimeUtcNow();
    }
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
