#pragma once

#include "framework/date_time.h"
#include "records/cards/cards.h"
#include "records/new_instances.h"

class ShopSectionInstance;

// One counter of the summon shop: gear, skills, companions or tags.
class ShopSectionSO : public ModelSO<ShopSectionInstance> {
public:
    std::string sectionName;
    CardFormulaSO* shopSectionFormula = nullptr;
    LevelAttributeSO* sectionLevel = nullptr;

    std::shared_ptr<ShopSectionInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
};

class ShopSectionInstance : public Instance<ShopSectionSO> {
public:
    std::shared_ptr<LevelAttributeInstance> levelAttributeInstance;
    int pityAccumulated = 0;
    bool isUnlocked = false;
    bool isNotifying = false, isNotifyingVideo = false;
    int adSummonTarget = 11;  // cards of the next summon for a video
    int dailyAdTries = 0;
    bool isOnCooldown = false;
    DateTime disabledTimeLimit;
};

class ShopSectionInstanceListSO : public InstanceListSO<ShopSectionInstance> {
public:
    void SetupShopSections();  // as a new player finds them
};

// The odds of each section level. The server sends them.
class SummonRarityPercentageConfiguration {
public:
    RaritySO* targetRarity = nullptr;
    float targetRarityPercentage = 0;
    void Fields(FieldList& fields);
};
class SummonLevelConfiguration {
public:
    int level = 0;
    std::vector<SummonRarityPercentageConfiguration> rarityPercentageConfigurations;
    void Fields(FieldList& fields);
};
class SummonProbabilityConfigurationSO : public SerializableDataAsset {
public:
    std::vector<SummonLevelConfiguration> LevelConfigurations;
    void Fields(FieldList& fields) override;
};
