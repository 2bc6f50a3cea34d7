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

// One section of the summon shop: gear, skills, companions or tags.
class ShopSectionSO : public ModelSO<ShopSectionInstance> {
public:
    std::string sectionName;                      // its name in analytics
    std::string title;                            // the heading of its panel
    CardFormulaSO* shopSectionFormula = nullptr;  // cards to summon for each level
    LevelAttributeSO* sectionLevel = nullptr;
    SummonProbabilityConfigurationSO* probabilityConfiguration = nullptr;
    CardPool summonObjects;
    UnlockeableSlotSO* unlockeableSlot = nullptr;
    // Once this mission has been reached or this lesson is passed, the section is open, whatever its lock
    // says.
    GameplayQuestSO* openingQuest = nullptr;
    FunelUnitSO* openingLesson = nullptr;

    Specification littleSummonCost, bigSummonCost;
    Specification adSummonCost;  // in addition to watching the video
    int littleSummonTarget = 11, bigSummonTarget = 35;
    // How many cards a summon by video counts for in daily, challenge and season quests, whatever its size.
    int adSummonTarget = 11;

    int pityAmount = 1000;                     // summoned cards that earn a guaranteed card
    std::vector<RaritySO*> pityRarityByLevel;  // the guaranteed card's rarity; entry 0 is for section level 1

    bool SellsTags() const { return sectionName == "TAGS"; }
    const Specification& GetCost(SummonKind kind) const {
        if (kind == SummonKind::Ad) return adSummonCost;
        return kind == SummonKind::Big ? bigSummonCost : littleSummonCost;
    }
    int GetDailyAdTries() const;
    RaritySO* GetPityRarity(int level) const;
    // The real odds at this level: they add up to 100, and a rarity without cards has 0.
    RarityOdds GetChances(int level) const;

    std::shared_ptr<ShopSectionInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class ShopSectionInstance : public Instance<ShopSectionSO> {
public:
    std::shared_ptr<LevelAttributeInstance> levelAttributeInstance;  // its copies count the summoned cards
    int pityAccumulated = 0;
    bool isUnlocked = false;
    bool isNotifying = false;  // shows its red dot
    int adSummonTarget = 11;   // cards in the next summon by video
    int dailyAdTries = 0;
    bool isOnCooldown = false;
    static constexpr int adCooldownSeconds = 10 * 60;
    DateTime disabledTimeLimit;

    int GetLevel() const { return levelAttributeInstance->currentLevel; }
    int CountCards(SummonKind kind) const;
    int CountSummonedCards() const;  // since the player's first day, without guaranteed cards
    bool IsPityFull() const { return pityAccumulated >= GetModel()->pityAmount; }
    bool IsVideoReady() const { return isUnlocked && dailyAdTries > 0 && !isOnCooldown; }

    // Draws the cards and updates the section: points, level, video tries and cooldown. Does not take the
    // price, and does not give the cards to the player.
    Cards Summon(SummonKind kind);
    // Only draws cards, at the odds of the section's level.
    Cards GenerateTargetSummonCards(int targetSummonCards) const;
    void UpgradeShopSection(int amount);

private:
    void UseAdTry();
};

class ShopSectionInstanceListSO : public InstanceListSO<ShopSectionInstance> {
public:
    void SetupShopSections();  // resets them for a new player
};

// In the order of the shop: gear, skills, companions, tags.
const std::vector<std::shared_ptr<ShopSectionInstance>>& GetShopSections();
ShopSectionInstance* FindShopSection(std::string_view id);     // null if there is none
ShopSectionInstance* FindShopSection(const ICardModel& card);  // the one that sells this card, or null

// Raised once the player has the summoned cards. The guaranteed card counts as a big summon.
Event<ShopSectionInstance&>& OnSummonLittle();
Event<ShopSectionInstance&>& OnSummonBig();
Event<ShopSectionInstance&>& OnSummonAd();
