#include "stats/total_power.h"

#include <cmath>

#include "records/player/player.h"
#include "records/shared.h"
#include "records/stats/statistics.h"
#include "stats/companion_damage.h"
#include "stats/owned_effects_manager.h"
#include "stats/skill_damage.h"
#include "stats/stat_sources.h"

namespace {

// For a percentage of 20, `share` is 0.2 and `rest` is 0.8.
struct Chance {
    IdleNumber share, rest;
    explicit Chance(IdleNumber percentage)
        : share{percentage.value / 100, percentage.exponent}, rest(Big(1 - percentage.value / 100)) {}
};

Chance ChanceOf(const PlayerGameplayDataInstance& player, const StatisticSO* statistic) {
    const StatisticInstance* record = player.GetStatistic(statistic);
    return Chance(record ? record->CurrentValue : IdleNumber());
}

template <class Slot>
IdleNumber SumDamage(const std::vector<std::shared_ptr<Slot>>& slots, PowerFor reader) {
    IdleNumber sum;
    for (const auto& slot : slots) {
        const auto& card = slot->Content();
        if (slot->isFilled && card && (card->isEquiped || reader == PowerFor::Leaderboard))
            sum = sum + CalculateDPS(*card);
    }
    return sum;
}

}  // namespace

IdleNumber CalculateTotalPower(PowerFor reader) {
    const auto* totals = Singleton<OwnedEffectsManager>::get();
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!totals || !player) return {};
    const StatSourcesSO& sources = Shared<StatSourcesSO>();

    const IdleNumber attack = totals->CalculateTotalAttackOwnedAndEquippedEffect(reader == PowerFor::Player);
    const Chance critical = ChanceOf(*player, sources.critChanceStatistic);
    const Chance twice = ChanceOf(*player, sources.doubleShotStatistic);
    const Chance thrice = ChanceOf(*player, sources.tripleShotStatistic);
    const IdleNumber criticalDamage =
        Chance(totals->CalculateTotalCriticalDamageOwnedAndEquippedEffect()).share;
    auto withCriticals = [&](IdleNumber damage) {
        return critical.rest * damage + critical.share * criticalDamage * damage;
    };

    IdleNumber gun = totals->CalculateAttackSpeed() * withCriticals(attack);
    gun = twice.rest * gun + twice.share * gun * Big(2);
    gun = thrice.rest * gun + thrice.share * gun * Big(1.5f);
    const IdleNumber skills = withCriticals(SumDamage(player->skillPlayerConfiguration.slots, reader));
    const IdleNumber companions =
        withCriticals(SumDamage(player->companionPlayerConfiguration.slots, reader));
    return gun + skills + companions;
}

IdleNumber CalculateShownPower() {
    IdleNumber power = CalculateTotalPower(PowerFor::Player);
    if (power.exponent == 0) power.value = std::floor(power.value);
    return power;
}
