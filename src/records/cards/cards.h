#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/event.h"
#include "framework/idle_number.h"
#include "framework/instance.h"

class ICard;
class LevelAttributeInstance;

// How rare a card is: its name, colour and place in the order.
class RaritySO : public Asset {
public:
    enum Tier { Common = 1, Uncommon, Rare, Epic, Legendary, Mythic, Unique };

    std::string nameRarity;
    Color colorRarity;
    std::string raritySprite;  // the card's frame
    int tierRarity = Common;
    bool isFuseForbidden = false;  // its cards neither fuse nor come out of a fuse from the tier below

    void Fields(FieldList& fields) override;
};

// How rare a character is.
class RankSO : public Asset {
public:
    std::string nameRank;
    Color colorRank;
    int tierRank = 1;

    void Fields(FieldList& fields) override;
};

// Where the levels of a card, a character or a summon section begin and end.
class LevelAttributeSO : public ModelSO<LevelAttributeInstance> {
public:
    int baseLevel = 1;
    int targetAmount = 2;  // copies for the first step up
    int maxLevel = 100;
    int promotesLevelCap = 20;  // levels that each promotion of a character adds
    int promotionTargetAmount = 179;
    int maxPromotionLevel = 200;
    int fuseAmount = 5;  // copies that one fuse takes

    std::shared_ptr<LevelAttributeInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
};

class LevelAttributeInstance : public Instance<LevelAttributeSO> {
public:
    int currentLevel = 0;
    int currentAmount = 0;  // copies owned and not yet spent; a character's experience
    int targetAmount = 10;  // of them for the next level
    int promotionsApplied = 0;

    // Never obtained: there is no copy, and there never was one.
    bool IsLocked() const { return currentLevel < 2 && currentAmount <= 0; }
    // Holds its first copy at most.
    bool IsLockedForSummonComparison() const { return currentLevel < 2 && currentAmount < 2; }
    // Also at the last level, where the copies go to a fuse.
    bool IsUpgradeable() const { return currentAmount >= targetAmount; }
    bool IsMaxLevel() const { return GetModel() && currentLevel >= GetModel()->maxLevel; }

    std::string GetLevelString() const;          // "LV12"
    std::string GetCurrentTargetString() const;  // "3/15"
};

// The level record of a new card; a plain one when its model names none.
std::shared_ptr<LevelAttributeInstance> MakeLevel(LevelAttributeSO* model);

struct CardFormulaUnit {
    int level = 0, cardsNeeded = 0;
    void Fields(FieldList& fields);
};

// How many copies each level of a card takes.
class CardFormulaSO : public Asset {
public:
    std::vector<CardFormulaUnit> formulaUnits = {{1, 2}, {2, 3},  {3, 4},  {4, 6}, {5, 7},
                                                 {6, 9}, {7, 11}, {8, 13}, {9, 15}};

    int CheckNextLevelCards(int level) const;      // 0 when no row tells
    int CheckLevelUp(int level, int cards) const;  // the copies needed when `cards` reach them, else 0
    // Spends the copies on as many levels as they pay for.
    void UpgradeCard(LevelAttributeInstance& level) const;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// By how much a card's bonuses grow: entry 0 is for level 1.
class ItemLevelMultiplierListSO : public Asset {
public:
    std::vector<float> itemLevelMultiplier;
    // In place of a written list: each of so many levels is worth this many times the one before.
    int levels = 0;
    float growthPerLevel = 1;

    void Fields(FieldList& fields) override;
    void Complete() override;
};

enum class CardKind { Gear, Skill, Companion, Grenade };
inline EnumNames NamesOf(CardKind) { return {"Gear", "Skill", "Companion", "Grenade"}; }

// The values that the three types of gear go by.
enum GearTypeValues { armourTypeValue = 0, weaponTypeValue = 1, tagTypeValue = 2 };

// What the models of all kinds of cards have in common.
class ICardModel {
public:
    RaritySO* rarity = nullptr;                 // none: outside the collection, never drawn and never listed
    int grade = 1;                              // its step within the rarity
    IdleNumber percentageOwnedStatsMultiplier;  // for owning it, at level 1
    ItemLevelMultiplierListSO* itemLevelMultiplierListSO = nullptr;

    // What each kind keeps under names of its own.
    struct Facts {
        CardKind kind;
        std::string_view name, sprite, typeSprite;
        const CardFormulaSO* formula;
        int gearTypeValue = 0;
    };
    virtual Facts GetCardFacts() const = 0;
    virtual std::shared_ptr<ICard> GetNewCard() = 0;  // level 1, no copy

    // What a percentage at level 1 has become. Levels beyond the list stay at its last entry.
    IdleNumber GrowWithLevel(IdleNumber percentage, const LevelAttributeInstance& level) const;

protected:
    ~ICardModel() = default;
    void CardFields(FieldList& fields);
};

// What gear, skills and companions have in common. Two cards with the same model are the same card.
class ICard {
public:
    std::shared_ptr<LevelAttributeInstance> Level;
    bool isEquiped = false;

    virtual ~ICard() = default;
    virtual ICardModel* Model() const = 0;

    CardKind Kind() const { return Model()->GetCardFacts().kind; }
    std::string CardName() const { return std::string(Model()->GetCardFacts().name); }
    std::string CardSprite() const { return std::string(Model()->GetCardFacts().sprite); }
    std::string CardTypeSprite() const { return std::string(Model()->GetCardFacts().typeSprite); }
    RaritySO* CardRarity() const { return Model()->rarity; }
    int Tier() const { return CardRarity() ? CardRarity()->tierRarity : 0; }
    int Grade() const { return Model()->grade; }
    int GearTypeValue() const { return Model()->GetCardFacts().gearTypeValue; }
    const CardFormulaSO* CardFormula() const { return Model()->GetCardFacts().formula; }

    bool IsLocked() const { return Level->IsLocked(); }
    IdleNumber GetOwnedEffectAmount() const;  // what owning it adds, in percent
    void UpgradeCard();                       // as far as its copies pay
};

using Cards = std::vector<std::shared_ptr<ICard>>;

std::shared_ptr<ICard> FindCard(const Cards& cards, const ICardModel* model);  // the first, or none

// A list of one kind as a list of any.
template <class Card>
Cards AsCards(const std::vector<std::shared_ptr<Card>>& cards) {
    return {cards.begin(), cards.end()};
}

Event<>& OnCardsAdded();  // the player has got cards
// Levels, copies or slots of the player's cards have changed: views and badges look again. Who changes them
// raises it, once for all that he changed.
Event<>& OnCardsChanged();
