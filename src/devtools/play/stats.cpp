#include <algorithm>
#include <cmath>

#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "engine/content/named_asset.h"
#include "engine/interface/controls.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "stats/owned_effects_manager.h"
#include "stats/player_statistics_upgrade_manager.h"
#include "stats/total_power.h"

namespace {

// How much a part more health is worth, when the same part more damage is worth 1.
constexpr double healthWorth = 0.25, recoveryWorth = 0.1;
constexpr int mostUpgradesAtOnce = 30;
constexpr int richLevel = 60;

const NamedAsset<FunelUnitSO> upgradeLesson("FirstATKImproves");

// Damage, health and recovery in one number in which an equal part more of something adds an equal amount.
double RateStrength() {
    const auto& totals = *Singleton<OwnedEffectsManager>::get();
    auto logarithm = [](IdleNumber number) {
        return std::log(std::max(number.value, 0.001f)) + number.exponent * std::log(1000.0);
    };
    return logarithm(CalculateTotalPower(PowerFor::Player)) +
           healthWorth * logarithm(totals.CalculateTotalLifeOwnedAndEquippedEffect()) +
           recoveryWorth * logarithm(totals.CalculateTotalLifeRecoveryOwnedAndEquippedEffect());
}

double RateWithNextLevel(StatisticInstance& statistic) {
    const StatisticInstance before = statistic;
    statistic.Setup(statistic.level + 1);
    const double rating = RateStrength();
    statistic = before;
    return rating;
}

// Empty while the best one is still too dear.
std::string FindBestUpgrade() {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    const auto* shop = Singleton<PlayerStatisticsUpgradeManager>::get();
    if (!player || !shop || !Singleton<OwnedEffectsManager>::get()) return {};

    const double now = RateStrength();
    StatisticInstance* best = nullptr;
    double bestWorth = 0;
    for (const auto& statistic : player->Statistics) {
        if (statistic->locked || statistic->level >= statistic->GetModel()->maxLevel) continue;
        const double price = statistic->CurrentCost.specificationNumberIdleNumber.ToDouble();
        const double worth = (RateWithNextLevel(*statistic) - now) / price;
        if (worth <= bestWorth) continue;
        best = statistic.get();
        bestWorth = worth;
    }
    return best && shop->CanAfford(*best) ? best->GetModel()->nameStatistic + " upgrade" : "";
}

std::string BuyOnce(const Words&) {
    if (const std::string fault = Perform(GoBack()); !fault.empty()) return fault;
    const std::string button = FindBestUpgrade();
    return Heard(button.empty() ? "" : PressControl(button));
}

// A newcomer buys nothing before he is shown how.
bool WantsUpgrades() { return HasPassed(upgradeLesson.Get()) && !FindBestUpgrade().empty(); }

Routine BuyUpgrades() {
    for (int bought = 0; bought < mostUpgradesAtOnce; ++bought) {
        const std::string button = FindBestUpgrade();
        if (button.empty() || !PressControl(button).empty()) break;
        co_await Frames(3);
    }
}

void RaiseStatistics() {
    for (const auto& statistic : GetPlayerData()->Statistics) {
        statistic->Setup(std::min(richLevel, statistic->GetModel()->maxLevel));
    }
    Singleton<PlayerStatisticsUpgradeManager>::get()->TryToUnlockAllStats();
}

std::optional<Reading> ListLevels() {
    if (!GetPlayerData()) return {};
    std::string levels;
    for (const auto& statistic : GetPlayerData()->Statistics)
        levels += std::to_string(statistic->level) + " ";
    return levels;
}

std::optional<Reading> ReadLevel(const Words& words) {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player || words.empty()) return {};
    for (const auto& statistic : player->Statistics) {
        if (statistic->GetModel()->nameStatistic == words[0]) return static_cast<double>(statistic->level);
    }
    return {};
}

const RegisteredReading readings[] = {
    {"power", "the player's total power", [] { return CalculateTotalPower(PowerFor::Player).ToDouble(); }},
    {"level", "level of a statistic: level Attack", ReadLevel},
    {"bought", "the levels of all statistics, in the order of the screen", ListLevels},
};
const RegisteredCommand buy("buy", "spends gold like a sensible player, once", BuyOnce);
const RegisteredRichShare statistics("statistics", RaiseStatistics);
const RegisteredHabit upgrades("upgrades", 4, WantsUpgrades, BuyUpgrades);

}  // namespace
