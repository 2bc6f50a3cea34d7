#pragma once

#include "records/player/resources.h"

class StatisticInstance;
class UnlockeableSlotSO;

// Levels that raise the price by the same factor each. Both ends belong to it.
class FormulaRangeImplementation {
public:
    int levelMin = 1, levelMax = 100;
    IdleNumber UpgradeLevelMultiplier;

    bool IsInsideRange(int level) const { return levelMin <= level && level <= levelMax; }
    void Fields(FieldList& fields);
};

// What the levels of a bought statistic are worth and what they cost.
class FormulaSO {
public:
    bool isLocked = false;  // a new player's statistic waits for its unlock condition
    std::vector<FormulaRangeImplementation> formulaRanges;  // the first that fits counts
    IdleNumber baseValue;                                   // at level 1
    IdleNumber costValue;
    IdleNumber MultiplierPerLevel;    // added to the value with each level
    bool isFirstLevelAtCost = false;  // a level does not raise its own price, as for advanced attack

    // Whoever names these and no ranges gets ranges in which prices follow (level + 40) ^ pricePower.
    double pricePower = 0;
    int steepFrom = 0;  // from this level on with twice the power; 0: never

    // The price of the step up from `currentLevel`: the cost times the factors of all levels up to it. A
    // level between two ranges repeats the factor before it; without a range for level 1 all is free.
    IdleNumber CalculateUpgradeCost(int currentLevel) const;
    IdleNumber CalculateUpgradeValue(int currentLevel) const;
    bool GetLockedStatus() const { return isLocked; }

    void MakeRanges(int maxLevel);
    void Fields(FieldList& fields);
};

// How screens show a statistic.
class StatisticRepresentationSO {
public:
    std::string nameStatistic, nameAbreviatedStatistic;
    std::string spriteStatistic;  // a picture's name
    Color colorStatistic;         // behind the picture

    void Fields(FieldList& fields);
};

// One of the soldier's strengths. Gold buys levels of some; the others are only what cards, perks and
// research name to say what they raise.
class StatisticSO : public ModelSO<StatisticInstance> {
public:
    std::string nameStatistic;
    bool isPercentage = false;  // shown with a "%"
    int maxLevel = 1;
    FormulaSO formula;
    StatisticRepresentationSO statisticRepresentation;
    ResourceConfigurationSO* currencyPurchase = nullptr;  // none: it cannot be bought
    UnlockeableSlotSO* unlockeableSlotSO = nullptr;       // what opens it, or none

    void Fields(FieldList& fields) override;
    void Complete() override;
    void Check(const ContentComplaint& complain) const override;
};

// The player's level of one statistic.
class StatisticInstance : public Instance<StatisticSO> {
public:
    int level = 1;
    bool locked = false;
    IdleNumber CurrentValue;  // at this level, before all bonuses
    IdleNumber RealValue;     // the same; battle units keep what is left of it in the one, and the whole here
    Specification CurrentCost;  // of the next level

    // Works out value, price and lock for any level.
    void Setup(int levelSet);
    // One level up, not beyond the last one. Nobody pays here.
    void Upgrade();

    void SetCurrentUpgradeCost();
    void SetCurrentUpgradevalue();
    void SetCurrentLockStatus();
};

// Raised whenever something changed that makes the soldier stronger or weaker.
Event<>& OnRecalculateTotalPower();
