#include "records/stats/statistics.h"

#include <gtest/gtest.h>

#include <cmath>

#include "platform/files.h"

namespace {

double Exact(IdleNumber number) { return number.value * std::pow(1000.0, number.exponent); }

FormulaRangeImplementation Range(int first, int last, float factor) {
    FormulaRangeImplementation range;
    range.levelMin = first;
    range.levelMax = last;
    range.UpgradeLevelMultiplier = {factor, 0};
    return range;
}

TEST(StatisticFormula, MultipliesThePriceLevelByLevel) {
    const auto two = Range(1, 10, 2);
    const struct {
        const char* about;
        std::vector<FormulaRangeImplementation> ranges;
        bool isFirstLevelAtCost;
        int level;
        double price;
    } cases[] = {
        {"first level", {Range(1, 10, 1.1f), Range(11, 100, 1.2f)}, false, 1, 110},
        {"second level", {Range(1, 10, 1.1f), Range(11, 100, 1.2f)}, false, 2, 121},
        {"advanced attack, first", {Range(1, 10, 1.1f)}, true, 1, 100},
        {"advanced attack, second", {Range(1, 10, 1.1f)}, true, 2, 110},
        {"between two ranges", {two, Range(20, 100, 3)}, false, 15, 100 * std::pow(2, 15)},
        {"no range for level 1", {Range(5, 100, 2)}, false, 7, 0},
        {"the first range in the list wins", {Range(1, 100, 2), Range(1, 10, 5)}, false, 3, 800},
        {"level 0", {two}, false, 0, 100},
    };
    for (const auto& [about, ranges, isFirstLevelAtCost, level, price] : cases) {
        FormulaSO formula;
        formula.costValue = {100, 0};
        formula.formulaRanges = ranges;
        formula.isFirstLevelAtCost = isFirstLevelAtCost;
        EXPECT_NEAR(Exact(formula.CalculateUpgradeCost(level)), price, price * 1e-5) << about;
    }
}

// The tuned curves, at levels that a player reaches in the first hour, the first month and the first year.
TEST(StatisticFormula, FollowsTheTunedCurves) {
    LoadContent({{"resources.json", ReadFile("content/player/resources.json").text},
                 {"statistics.json", ReadFile("content/stats/statistics.json").text}});
    const struct {
        const char* statistic;
        int level;
        double value, price;
    } cases[] = {
        {"attack", 1, 20, 4.4936},
        {"attack", 50, 69, 197.57},
        {"attack", 1000, 1019, 3.269e7},
        {"attack", 3000, 3019, 1.338e10},
        {"health", 100, 1190, 1679.7},
        {"health_recovery", 250, 51.8, 88176},
        {"attack_speed", 100, 1.99, 11245},
        {"critical_chance", 50, 13.25, 861.96},
        {"critical_damage", 1000, 1149, 8.006e8},
        {"double_shot", 250, 49.8, 4.008e6},
        {"normal_enemy_damage", 10, 104.5, 131.71},
        {"triple_shot", 250, 24.9, 2.004e9},
        {"advanced_attack", 1, 0, 5000},
        {"advanced_attack", 3000, 2999, 4.956e14},
    };
    for (const auto& [statistic, level, value, price] : cases) {
        const auto* model = FindAsset<StatisticSO>(statistic);
        ASSERT_NE(model, nullptr) << statistic;
        EXPECT_NEAR(Exact(model->formula.CalculateUpgradeValue(level)), value, value * 1e-4) << statistic;
        // The factors behind these prices were rounded to five digits, which adds up over thousands of
        // levels.
        EXPECT_NEAR(Exact(model->formula.CalculateUpgradeCost(level)), price, price * 0.02)
            << statistic << " " << level;
    }
}

TEST(StatisticInstance, RisesToItsLastLevelAndRaisesItsEventEachTime) {
    StatisticSO model;
    model.maxLevel = 3;
    model.formula.baseValue = {10, 0};
    model.formula.MultiplierPerLevel = {2.5f, 0};
    const auto statistic = model.GetNewInstance();
    int changes = 0;
    OnRecalculateTotalPower().Add(*statistic, [&] { ++changes; });

    statistic->Setup(1);
    for (int i = 0; i < 5; ++i) statistic->Upgrade();
    EXPECT_EQ(statistic->level, 3);
    EXPECT_EQ(statistic->CurrentValue.ToString(), "15");
    EXPECT_EQ(changes, 2);
}

}  // namespace
