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
    bool isFuseForbidden = false;  // its cards cannot be fused, nor result from fusing the tier below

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

// The first and last level of a card, a character or a summon section, and what levels cost.
class LevelAttributeSO : public ModelSO<LevelAttributeInstance> {
public:
    int baseLevel = 1;
    int targetAmount = 2;  // copies, or a character's experience, for the first level-up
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
    int currentAmount = 0;  // copies not yet spent, or a character's experience
    int targetAmount = 10;  // needed for the next level
    int promotionsApplied = 0;

    // True if the player never had a copy.
    bool IsLocked() const { return currentLevel < 2 && currentAmount <= 0; }
    // True if the player has had at most one copy.
    bool IsLockedForSummonComparison() const { return currentLevel < 2 && currentAmount < 2; }
    bool IsMaxLevel() const { return GetModel() && currentLevel >= GetModel()->maxLevel; }

    std::string GetLevelString() const;          // "LV12"
    std::string GetCurrentTargetString() const;  // "3/15"
};

// Returns a new level record. If `model` is null, only its level is set.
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

    int CheckNextLevelCards(int level) const;      // 0 if no row applies
    int CheckLevelUp(int level, int cards) const;  // the copies needed if `cards` are enough, otherwise 0
    // Spends the copies on as many levels as they pay for.
    void UpgradeCard(LevelAttributeInstance& level) const;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// How much a card's bonuses grow with its level. Entry 0 is for level 1.
class ItemLevelMultiplierListSO : public Asset {
public:
    std::vector<float> itemLevelMultiplier;
    // If the content file leaves the list out, it gets this many entries, each `growthPerLevel` times the
    // previous one.
    int levels = 0;
    float growthPerLevel = 1;

    void Fields(FieldList& fields) override;
    void Complete() override;
};

enum class CardKind { Gear, Skill, Companion, Grenade };
inline EnumNames NamesOf(CardKind) { return {"Gear", "Skill", "Companion", "Grenade"}; }

enum GearTypeValues { armourTypeValue = 0, weaponTypeValue = 1, tagTypeValue = 2 };

// What the models of all kinds of cards have in common.
class ICardModel {
public:
    RaritySO* rarity = nullptr;                 // null: not in the collection, never drawn and never listed
    int grade = 1;                              // the card's place within the rarity, from 1
    IdleNumber percentageOwnedStatsMultiplier;  // the bonus for owning it, at level 1
    ItemLevelMultiplierListSO* itemLevelMultiplierListSO = nullptr;

    // Values that each kind of card keeps under different names.
    struct Facts {
        CardKind kind;
        std::string_view name, sprite, typeSprite;
        const CardFormulaSO* formula;
        int gearTypeValue = 0;
    };
    virtual Facts GetCardFacts() const = 0;
    virtual std::shared_ptr<ICard> GetNewCard() = 0;  // at level 1, without copies

    // Converts a percentage from level 1 to this level. Levels beyond the end of the list use its last entry.
    IdleNumber GrowWithLevel(IdleNumber percentage, const LevelAttributeInstance& level) const;

protected:
    ~ICardModel() = default;
    void CardFields(FieldList& fields);
};

// What all kinds of cards have in common. Two cards with the same model are the same card.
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
    void UpgradeCard();                       // by as many levels as its copies pay for
};

using Cards = std::vector<std::shared_ptr<ICard>>;

std::shared_ptr<ICard> FindCard(const Cards& cards, const ICardModel* model);  // the first one, or null

// Converts a list of one kind of card to a list of any kind.
template <class Card>
Cards AsCards(const std::vector<std::shared_ptr<Card>>& cards) {
    return {cards.begin(), cards.end()};
}

Event<>& OnCardsAdded();  // the player got cards
// Levels, copies or slots of the player's cards have changed, so views and badges update themselves. Raise
// this once after changing them.
Event<>& OnCardsChanged();
