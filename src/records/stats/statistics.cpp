#include "records/stats/statistics.h"

#include <algorithm>
#include <cmath>

#include "records/player/unlocking.h"

const AssetClasses<StatisticSO> statisticClasses;

void FormulaRangeImplementation::Fields(FieldList& fields) {
    fields("levelMin", levelMin);
    fields("levelMax", levelMax);
    fields("UpgradeLevelMultiplier", UpgradeLevelMultiplier);
}

IdleNumber FormulaSO::CalculateUpgradeCost(int currentLevel) const {
    IdleNumber price = costValue, multiplier;
    const int lastLevel = isFirstLevelAtCost ? currentLevel - 1 : currentLevel;
    for (int level = 1; level <= lastLevel; ++level) {
        for (const FormulaRangeImplementation& range : formulaRanges) {
            if (!range.IsInsideRange(level)) continue;
            multiplier = range.UpgradeLevelMultiplier;
            break;
        }
        price = price * multiplier;
    }
    return price;
}

IdleNumber FormulaSO::CalculateUpgradeValue(int currentLevel) const {
    const auto levels = IdleNumber::CreateIdleNumberFrom(static_cast<float>(currentLevel - 1));
    return baseValue + levels * MultiplierPerLevel;
}

// Ranges begin at levels 1, 5, 10, 20, 40 and so on. Within a range, each level raises the price by the same
// factor, chosen so that the price is back on the curve where the next range begins.
void FormulaSO::MakeRanges(int maxLevel) {
    constexpr double headStart = 40;  // levels; keeps the first prices from rising too steeply
    int first = 1;
    while (first <= maxLevel) {
        const int next = first == 1 ? 5 : first * 2;
        const double power = steepFrom > 0 && first >= steepFrom ? 2 * pricePower : pricePower;
        const double factor = std::pow((next + headStart) / (first + headStart), power / (next - first));
        FormulaRangeImplementation range;
        range.levelMin = first;
        range.levelMax = std::min(next - 1, maxLevel);
        range.UpgradeLevelMultiplier = {static_cast<float>(factor), 0};
        formulaRanges.push_back(range);
        first = next;
    }
}

void FormulaSO::Fields(FieldList& fields) {
    fields("isLocked", isLocked);
    fields("formulaRanges", formulaRanges);
    fields("baseValue", baseValue);
    fields("costValue", costValue);
    fields("MultiplierPerLevel", MultiplierPerLevel);
    fields("isFirstLevelAtCost", isFirstLevelAtCost);
    fields("pricePower", pricePower);
    fields("steepFrom", steepFrom);
}

void StatisticRepresentationSO::Fields(FieldList& fields) {
    fields("nameStatistic", nameStatistic);
    fields("nameAbreviatedStatistic", nameAbreviatedStatistic);
    fields("spriteStatistic", spriteStatistic);
    fields("colorStatistic", colorStatistic);
}

void StatisticSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("nameStatistic", nameStatistic);
    fields("isPercentage", isPercentage);
    fields("maxLevel", maxLevel);
    fields("formula", formula);
    fields("statisticRepresentation", statisticRepresentation);
    fields.Optional("currencyPurchase", currencyPurchase);
    fields.Optional("unlockeableSlotSO", unlockeableSlotSO);
}

void StatisticSO::Complete() {
    if (formula.formulaRanges.empty() && formula.pricePower > 0) formula.MakeRanges(maxLevel);
}

void StatisticSO::Check(const ContentComplaint& complain) const {
    if (nameStatistic.empty()) complain("has no nameStatistic");
    if (!currencyPurchase) return;
    if (currencyPurchase->resourceType != ResourceDataType::isIdleNumber) {
        complain("currencyPurchase must be counted in big numbers");
    }
    if (maxLevel < 1) complain("maxLevel must be at least 1");
    if (formula.CalculateUpgradeCost(maxLevel).value <= 0) complain("formula: its levels cost nothing");
    if (formula.isLocked && !unlockeableSlotSO) complain("is locked and has no unlockeableSlotSO to open it");
}

void StatisticInstance::Setup(int levelSet) {
    level = levelSet;
    SetCurrentUpgradeCost();
    SetCurrentUpgradevalue();
    SetCurrentLockStatus();
}

void StatisticInstance::Upgrade() {
    if (level >= GetModel()->maxLevel) return;
    ++level;
    SetCurrentUpgradeCost();
    SetCurrentUpgradevalue();
    OnRecalculateTotalPower().Raise();
}

void StatisticInstance::SetCurrentUpgradeCost() {
    CurrentCost.specificationResource = GetModel()->currencyPurchase;
    // Small prices are rounded down, so that players pay exactly what they see.
    IdleNumber& price = CurrentCost.specificationNumberIdleNumber;
    price = GetModel()->formula.CalculateUpgradeCost(std::min(level, GetModel()->maxLevel));
    if (price.exponent == 0) price.value = std::floor(price.value);
}
void StatisticInstance::SetCurrentUpgradevalue() {
    CurrentValue = RealValue = GetModel()->formula.CalculateUpgradeValue(level);
}
void StatisticInstance::SetCurrentLockStatus() { locked = GetModel()->formula.GetLockedStatus(); }

Event<>& OnRecalculateTotalPower() {
    static Event<> event;
    return event;
}
