#pragma once

#include "framework/date_time.h"
#include "records/cards/card_pool.h"
#include "records/cards/summon_odds.h"
#include "records/new_instances.h"
#include "records/player/resources.h"

class FunelUnitSO;
class GameplayQuestSO;
class ShopSectionInstance;
class UnlockeableSlotSO;

enum class SummonKind { Little, Big, Ad, Pity };

// One counter of the summon shop: gear, skills, companions or tags.
class ShopSectionSO : public ModelSO<ShopSectionInstance> {
public:
    std::string sectionName;                      // in analytics
    std::string title;                            // on its panel
    CardFormulaSO* shopSectionFormula = nullptr;  // cards to summon for each level
    LevelAttributeSO* sectionLevel = nullptr;
    SummonProbabilityConfigurationSO* probabilityConfiguration = nullptr;
    CardPool summonObjects;
    UnlockeableSlotSO* unlockeableSlot = nullptr;
    // Whatever its lock says, it is open once this mission has come up or this lesson is passed.
    GameplayQuestSO* openingQuest = nullptr;
    FunelUnitSO* openingLesson = nullptr;

    Specification littleSummonCost, bigSummonCost;
    Specification adSummonCost;  // beside the video
    int littleSummonTarget = 11, bigSummonTarget = 35;
    int adSummonTarget = 11;  // what missions count for a video's summon, whatever its size

    int pityAmount = 1000;                     // points, one for each card, that buy the sure card
    std::vector<RaritySO*> pityRarityByLevel;  // of that card; entry 0 is for level 1

    bool SellsTags() const { return sectionName == "TAGS"; }
    const Specification& GetCost(SummonKind kind) const {
        if (kind == SummonKind::Ad) return adSummonCost;
        return kind == SummonKind::Big ? bigSummonCost : littleSummonCost;
    }
    int GetDailyAdTries() const;
    RaritySO* GetPityRarity(int level) const;
    // The odds of this level as they are really drawn: adding up to 100, and none for a rarity without cards.
    RarityOdds GetChances(int level) const;

    std::shared_ptr<ShopSectionInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class ShopSectionInstance : public Instance<ShopSectionSO> {
public:
    std::shared_ptr<LevelAttributeInstance> levelAttributeInstance;  // its copies are the cards summoned
    int pityAccumulated = 0;
    bool isUnlocked = false;
    bool isNotifying = false;  // its red dot
    int adSummonTarget = 11;   // cards of the next summon for a video
    int dailyAdTries = 0;
    bool isOnCooldown = false;
    static constexpr int adCooldownSeconds = 10 * 60;
    DateTime disabledTimeLimit;

    int GetLevel() const { return levelAttributeInstance->currentLevel; }
    int CountCards(SummonKind kind) const;
    bool IsPityFull() const { return pityAccumulated >= GetModel()->pityAmount; }
    bool IsVideoReady() const { return isUnlocked && dailyAdTries > 0 && !isOnCooldown; }

    // Draws the cards and books the summon: points, level, the video's try and rest. Takes no price, and
    // gives the cards to nobody.
    Cards Summon(SummonKind kind);
    // At the odds of the section's level; changes nothing.
    Cards GenerateTargetSummonCards(int targetSummonCards) const;
    void UpgradeShopSection(int amount);

private:
    void UseAdTry();
};

class ShopSectionInstanceListSO : public InstanceListSO<ShopSectionInstance> {
public:
    void SetupShopSections();  // as a new player finds them
};

// In the order of the shop: gear, skills, companions, tags.
const std::vector<std::shared_ptr<ShopSectionInstance>>& GetShopSections();
ShopSectionInstance* FindShopSection(std::string_view id);     // or none
ShopSectionInstance* FindShopSection(const ICardModel& card);  // where it is summoned, or none

// The player has summoned, and has the cards. The sure card counts as a big summon.
Event<ShopSectionInstance&>& OnSummonLittle();
Event<ShopSectionInstance&>& OnSummonBig();
Event<ShopSectionInstance&>& OnSummonAd();
