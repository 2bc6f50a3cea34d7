#include "server/table_replies.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <utility>

#include "framework/number_text.h"
#include "records/save_text.h"
#include "server/http_status.h"

namespace {

constexpr int mostBarsOfTheKing = 1000;

Reply Text(std::string text) { return {http::ok, std::move(text)}; }
Reply NoLevel() { return {http::badRequest, "no level"}; }

// Finds a level's row in a table. Levels count from 1, and those beyond the table get its last row.
template <class T>
const T* FindLevel(const std::vector<T>& table, const std::string& text) {
    int level = 0;
    if (table.empty() || !ReadInt(text, level)) return nullptr;
    return &table[std::clamp<std::size_t>(std::max(level, 1), 1, table.size()) - 1];
}

}  // namespace

Reply TellSummonOdds(const std::vector<ServerTablesSO::SummonOdds>& odds) {
    SaveTextWriter writer;
    for (const ServerTablesSO::SummonOdds& row : odds) {
        writer.Add(row.level);
        for (const float percentage : row.percentages) writer.Add(WriteFloat(percentage));
        writer.EndElement();
    }
    return Text(writer.EndGroup().Take());
}

Reply TellBossRushReward(const ServerTablesSO& tables, const std::string& level) {
    const int* gems = FindLevel(tables.bossRushGems, level);
    return gems ? Text(std::to_string(*gems)) : NoLevel();
}

Reply TellGoldRushReward(const ServerTablesSO& tables, const std::string& level) {
    const IdleNumber* gold = FindLevel(tables.goldRushGold, level);
    return gold ? Text(fmt::format("{}~{}~|*", gold->value, gold->exponent)) : NoLevel();
}

// Writes the odds in percent, from common to epic, and then the number of cards.
Reply TellZombieKingReward(const ServerTablesSO& tables, const std::string& barsEmptied) {
    int bars = 0;
    if (!ReadInt(barsEmptied, bars)) return NoLevel();
    bars = std::clamp(bars, 0, mostBarsOfTheKing);
    const ServerTablesSO::ZombieKing& king = tables.zombieKing;
    const int common = std::max(king.common - bars / 2, king.commonLeast);
    const int rare = std::min(king.rare + bars / 4, king.rareMost);
    const int epic = std::min(king.epic + bars / 8, king.epicMost);
    SaveTextWriter writer;
    writer.Add(common).Add(100 - common - rare - epic).Add(rare).Add(epic).EndElement().EndGroup();
    return Text(writer.Add(king.firstCards + bars).EndElement().EndGroup().Take());
}

Reply TellSpecialOpsLevelReward(const ServerTablesSO& tables) {
    const ServerTablesSO::SpecialOps& pay = tables.specialOps;
    return Text(fmt::format("{}|{}|{}|{}", pay.goldHours, pay.gems, pay.parts, pay.fixedParts));
}

Reply TellSpecialOpsZoneReward(const ServerTablesSO& tables, const std::string& reward) {
    const ServerTablesSO::SpecialOps& pay = tables.specialOps;
    if (reward == "summon") return Text(std::to_string(pay.zoneSummons));
    if (reward == "parts") return Text(std::to_string(pay.zoneParts));
    if (reward == "gems") return Text(std::to_string(pay.zoneGems));
    return {http::badRequest, "no such reward"};
}

Reply TellWorldBossReward(const ServerTablesSO& tables) {
    const ServerTablesSO::Reward& reward = tables.worldBossReward;
    return Text(SaveTextWriter().Add(reward.id).Add(reward.amount).EndElement().EndGroup().Take());
}

Reply TellLoginCalendar(const ServerTablesSO& tables, const std::string& calendar) {
    if (calendar != "firstDailyLoginRewards") return {http::notFound, "no such calendar"};
    SaveTextWriter writer;
    for (const ServerTablesSO::Reward& day : tables.loginCalendar) {
        writer.Add(day.id).Add(day.type).Add(day.amount).EndElement();
    }
    return Text(writer.EndGroup().Take());
}

Reply TellAllBossRushRewards(const ServerTablesSO& tables) {
    return Text(fmt::format("{}", fmt::join(tables.bossRushGems, "~")));
}

Reply TellAllGoldRushRewards(const ServerTablesSO& tables) {
    std::string text;
    for (const IdleNumber& gold : tables.goldRushGold) {
        text += fmt::format("{}{}-{}", text.empty() ? "" : "~", gold.value, gold.exponent);
    }
    return Text(text);
}
