#pragma once

#include "framework/idle_number.h"
#include "framework/instance.h"

class LevelAttributeInstance;

// How rare a card is: its name, colour and place in the order.
class RaritySO : public Asset {
public:
    std::string nameRarity;
    Color colorRarity;
    std::string raritySprite;  // the card's frame
    int tierRarity = 1;        // 1 Common to 7 Unique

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

    int CheckNextLevelCards(int level) const;  // 0 when no row tells
    void Fields(FieldList& fields) override;
};

// By how much a card's bonuses grow: entry 0 is for level 1.
class ItemLevelMultiplierListSO : public Asset {
public:
    std::vector<float> itemLevelMultiplier;

    void Fields(FieldList& fields) override;
};

// What a percentage at level 1 has become. Levels beyond the list stay at its last entry.
IdleNumber GrowWithLevel(IdleNumber percentage, const ItemLevelMultiplierListSO* growth,
                         const LevelAttributeInstance& level);

// What gear, skills and companions have in common.
class ICard {
public:
    std::shared_ptr<LevelAttributeInstance> Level;
    bool isEquiped = false;

    virtual ~ICard() = default;
    bool IsLocked() const { return Level->IsLocked(); }
    // What owning the card adds, in percent.
    virtual IdleNumber GetOwnedEffectAmount() const = 0;
};
