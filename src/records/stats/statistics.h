#pragma once

#include "records/player/resources.h"

class StatisticInstance;
class UnlockeableSlotSO;

// A range of levels, both ends included, in which each level raises the price by the same factor.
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
    bool isLocked = false;  // locked for a new player, until its unlock condition is met
    std::vector<FormulaRangeImplementation> formulaRanges;  // the first range that includes the level is used
    IdleNumber baseValue;                                   // value at level 1
    IdleNumber costValue;
    IdleNumber MultiplierPerLevel;    // added to the value with each level
    bool isFirstLevelAtCost = false;  // the first upgrade costs just `costValue`, as for advanced attack

    // If `pricePower` is set and `formulaRanges` is empty, ranges are created whose prices follow
    // (level + 40) ^ pricePower.
    double pricePower = 0;
    int steepFrom = 0;  // from this level on, the power is doubled; 0: never

    // The price of the next level. It grows by one factor for each level; a level between two ranges uses the
    // previous factor.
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
    Color colorStatistic;         // colour behind the picture

    void Fields(FieldList& fields);
};

// One of the soldier's statistics. Players buy levels of some with gold. The others only exist so that cards,
// perks and research can say what they raise.
class StatisticSO : public ModelSO<StatisticInstance> {
public:
    std::string nameStatistic;
    bool isPercentage = false;  // shown with a "%"
    int maxLevel = 1;
    FormulaSO formula;
    StatisticRepresentationSO statisticRepresentation;
    ResourceConfigurationSO* currencyPurchase = nullptr;  // null: it cannot be bought
    UnlockeableSlotSO* unlockeableSlotSO = nullptr;       // its lock, or null

    void Fields(FieldList& fields) override;
    void Complete() override;
    void Check(const ContentComplaint& complain) const override;
};

// The player's level of one statistic.
class StatisticInstance : public Instance<StatisticSO> {
public:
    int level = 1;
    bool locked = false;
    IdleNumber CurrentValue;  // in the player's own records: at this level, before all bonuses
    // In the player's own records, the same as `CurrentValue`. For the health of a unit in a battle, this is
    // the maximum, and `CurrentValue` is what is left of it.
    IdleNumber RealValue;
    Specification CurrentCost;  // price of the next level

    // Sets the level and calculates its value, price and lock.
    void Setup(int levelSet);
    // Raises the level by one, but not beyond the last one. Takes no payment.
    void Upgrade();

    void SetCurrentUpgradeCost();
    void SetCurrentUpgradevalue();
    void SetCurrentLockStatus();
};

// Raise this after something has made the soldier stronger or weaker.
Event<>& OnRecalculateTotalPower();
