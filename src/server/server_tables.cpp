#include "server/server_tables.h"

#include <fmt/format.h>

#include <cmath>
#include <numeric>

#include "engine/content/content.h"

const AssetClasses<ServerTablesSO> serverTablesClasses;

void ServerTablesSO::SummonOdds::Fields(FieldList& fields) {
    fields("level", level);
    fields("percentages", percentages);
}

void ServerTablesSO::ZombieKing::Fields(FieldList& fields) {
    fields("firstCards", firstCards);
    fields("common", common);
    fields("commonLeast", commonLeast);
    fields("rare", rare);
    fields("rareMost", rareMost);
    fields("epic", epic);
    fields("epicMost", epicMost);
}

void ServerTablesSO::SpecialOps::Fields(FieldList& fields) {
    fields("goldHours", goldHours);
    fields("gems", gems);
    fields("parts", parts);
    fields("fixedParts", fixedParts);
    fields("zoneSummons", zoneSummons);
    fields("zoneParts", zoneParts);
    fields("zoneGems", zoneGems);
}

void ServerTablesSO::Reward::Fields(FieldList& fields) {
    fields("id", id);
    fields("type", type);
    fields("amount", amount);
}

void ServerTablesSO::Rival::Fields(FieldList& fields) {
    fields("name", name);
    fields("character", character);
    fields("power", power);
    fields("worldBossRecord", worldBossRecord);
    fields("worldBossScore", worldBossScore);
    fields("mineDepth", mineDepth);
    fields("population", population);
    fields("weeklyTiles", weeklyTiles);
    fields("weeklyPopulation", weeklyPopulation);
    fields("difficulty", difficulty);
    fields("round", round);
    fields("stage", stage);
}

void ServerTablesSO::Fields(FieldList& fields) {
    fields("summonOdds", summonOdds);
    fields("tagSummonOdds", tagSummonOdds);
    fields("bossRushGems", bossRushGems);
    fields("goldRushGold", goldRushGold);
    fields("zombieKing", zombieKing);
    fields("specialOps", specialOps);
    fields("worldBossReward", worldBossReward);
    fields("loginCalendar", loginCalendar);
    fields("reopenedMails", reopenedMails);
    fields("boostedRole", boostedRole);
    fields("activeTemporalGameEvent", activeTemporalGameEvent);
    fields("rivals", rivals);
}

void ServerTablesSO::Check(const ContentComplaint& complain) const {
    constexpr std::size_t rarityCount = 7;
    for (const auto* table : {&summonOdds, &tagSummonOdds}) {
        if (table->empty()) complain("summonOdds or tagSummonOdds is empty");
        for (const SummonOdds& odds : *table) {
            const float sum = std::accumulate(odds.percentages.begin(), odds.percentages.end(), 0.0f);
            if (odds.percentages.size() != rarityCount || std::abs(sum - 100) > 0.05f) {
                complain(fmt::format("summon level {}: {} percentages must add up to 100, not {}", odds.level,
                                     rarityCount, sum));
            }
        }
    }
    if (bossRushGems.empty() || goldRushGold.empty()) complain("bossRushGems or goldRushGold is empty");
    if (!IsWholeGame()) return;
    const auto need = [&](std::string_view field, const std::string& id) {
        if (FindAssets(id).empty()) complain(fmt::format("{}: there is no \"{}\"", field, id));
    };
    need("worldBossReward", worldBossReward.id);
    for (const Reward& day : loginCalendar) need("loginCalendar", day.id);
    for (const std::string& mail : reopenedMails) need("reopenedMails", mail);
    for (const Rival& rival : rivals) {
        need("rivals", rival.character);
        need("rivals", rival.difficulty);
    }
}
