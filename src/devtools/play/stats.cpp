#include <algorithm>
#include <cmath>

#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "engine/content/named_asset.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "stats/owned_effects_manager.h"
#include "stats/player_statistics_upgrade_manager.h"
#include "stats/total_power.h"

namespace {

// How much one percent more of each statistic is worth, compared with one percent more damage. Damage that
// only hurts ordinary zombies does not help against bosses, but zombies that die sooner pay sooner.
constexpr double healthWorth = 0.25, recoveryWorth = 0.1, zombieDamageWorth = 0.2;
constexpr int richLevel = 60;

const NamedAsset<FunelUnitSO> upgradeLesson("FirstATKImproves");

// Returns the player's whole fighting strength as one number. It is a sum of logarithms, so that one percent
// more always adds the same.
double RateStrength() {
    const auto& totals = *Singleton<OwnedEffectsManager>::get();
    auto logarithm = [](IdleNumber number) {
        return std::log(std::max(number.value, 0.001f)) + number.exponent * std::log(1000.0);
    };
    return logarithm(CalculateTotalPower(PowerFor::Player)) +
           healthWorth * logarithm(totals.CalculateTotalLifeOwnedAndEquippedEffect()) +
           recoveryWorth * logarithm(totals.CalculateTotalLifeRecoveryOwnedAndEquippedEffect()) +
           zombieDamageWorth * logarithm(totals.CalculateTotalEnemyNormalDamage());
}

double RateWithNextLevel(StatisticInstance& statistic) {
    const StatisticInstance before = statistic;
    statistic.Setup(statistic.level + 1);
    const double rating = RateStrength();
    statistic = before;
    return rating;
}

const StatisticSO* ChooseStatistic(double strength) {
    const StatisticSO* best = nullptr;
    double bestWorth = 0;
    for (const auto& statistic : GetPlayerData()->Statistics) {
        if (statistic->locked || statistic->level >= statistic->GetModel()->maxLevel) continue;
        const double price = statistic->CurrentCost.specificationNumberIdleNumber.ToDouble();
        const double worth = (RateWithNextLevel(*statistic) - strength) / price;
        if (worth <= bestWorth) continue;
        best = statistic->GetModel();
        bestWorth = worth;
    }
    return best;
}

// The statistic that the player saves up for. Choosing is slow, so this changes only with his strength.
struct {
    double strength = 0;
    const StatisticSO* statistic = nullptr;
} plan;

// Returns the button of the best upgrade, or an empty text while it is too expensive.
std::string FindBestUpgrade() {
    const auto* shop = Singleton<PlayerStatisticsUpgradeManager>::get();
    if (!GetPlayerData() || !shop || !Singleton<OwnedEffectsManager>::get()) return {};
    if (const double now = RateStrength(); now != plan.strength) plan = {now, ChooseStatistic(now)};
    const StatisticInstance* best = plan.statistic ? GetPlayerData()->GetStatistic(plan.statistic) : nullptr;
    return best && shop->CanAfford(*best) ? plan.statistic->nameStatistic + " upgrade" : "";
}

std::string BuyOnce(const Words&) {
    if (const std::string fault = Perform(GoBack()); !fault.empty()) return fault;
    const std::string button = FindBestUpgrade();
    // After a defeat, the screen is dark for a moment, and the button cannot be pressed.
    return button.empty() || !CanPress(button) ? PlayUntilHeard() : PressAndPlayOn(button);
}

// New players buy nothing before a lesson shows them how.
bool WantsUpgrades() { return HasPassed(upgradeLesson.Get()) && !FindBestUpgrade().empty(); }

Routine BuyUpgrades() { return PressWhileThere(FindBestUpgrade); }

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
        if (statistic->GetModel()->nameStatistic == words[0]) return statistic->level;
    }
    return {};
}

const RegisteredReading readings[] = {
    {"power", "the player's total power", [] { return CalculateTotalPower(PowerFor::Player).ToDouble(); }},
    {"level", "level of a statistic: level Attack", ReadLevel},
    {"bought", "the levels of all statistics, in the order on the screen", ListLevels},
};
const RegisteredCommand buy("buy", "spends gold like a sensible player, once", BuyOnce);
const RegisteredRichShare statistics("statistics", RaiseStatistics);
const RegisteredHabit upgrades("upgrades", 4, WantsUpgrades, BuyUpgrades);

}  // namespace
