#include "devtools/play/sensible_player.h"

#include <cmath>

#include "engine/clock.h"
#include "engine/interface/controls.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "stats/owned_effects_manager.h"
#include "stats/player_statistics_upgrade_manager.h"
#include "stats/total_power.h"

namespace {

// How much a part more health is worth, when the same part more damage is worth 1.
constexpr double healthWorth = 0.25, recoveryWorth = 0.1;

// A lost boss is worth another try with so much more power than at the last one, or after so many seconds: he
// may be luckier.
constexpr double strongEnough = 1.02, patience = 300;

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

// Answers to windows that come by themselves. False: there is none.
bool CloseWindow() {
    for (const char* answer : {"Back to the fight", "Later"}) {
        if (FindControl(answer)) return PressControl(answer), true;
    }
    return false;
}

}  // namespace

std::string BuyOnce() {
    if (CloseWindow()) return {};
    const std::string button = FindBestUpgrade();
    return button.empty() ? "" : PressControl(button);
}

std::string RetryOnce() {
    static double triedWith = 0, triedAt = 0;
    if (CloseWindow() || !FindControl("Retry boss")) return {};
    const double power = CalculateTotalPower(PowerFor::Player).ToDouble();
    const double now = Now().gameTime;
    if (power < triedWith * strongEnough && now < triedAt + patience) return {};
    triedWith = power;
    triedAt = now;
    return PressControl("Retry boss");
}
