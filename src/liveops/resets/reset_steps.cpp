#include "liveops/resets/reset_steps.h"

#include <map>

#include "ads/promo_resources_ad_cooldown_manager.h"
#include "player/resources_manager.h"
#include "records/cards/summons.h"
#include "records/liveops/calendars.h"
#include "records/liveops/daily_quests.h"
#include "records/liveops/double_speed.h"
#include "records/modes/dungeons.h"
#include "records/modes/mine.h"
#include "records/player/player.h"
#include "records/player/player_tracking.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "records/stats/rankings.h"
#include "savecodec/optimized_persistence_manager.h"

namespace {

std::multimap<ResetStep, void (*)()>& Steps() {
    static std::multimap<ResetStep, void (*)()> steps;
    return steps;
}

void RunSteps(ResetStep first, ResetStep last) {
    for (const auto& [step, renew] : Steps()) {
        if (step >= first && step <= last) renew();
    }
}

// --- A day ---

void ResetDailyQuests() {
    Shared<DailyQuestInstanceListSO>().SetInstances(GetNewInstances(AllAssets<DailyQuestSO>()));
}

void ResetAdSummons() {
    for (const auto& section : Shared<ShopSectionInstanceListSO>().GetItems()) {
        section->dailyAdTries = section->GetModel()->GetDailyAdTries();
        section->disabledTimeLimit = TarselDateTimeParser::DateTimeUtcNow();
        section->isOnCooldown = false;
    }
}

void TopUp(ResourceConfigurationSO* key) {
    const int owned = GetOwned(key).amountInteger;
    if (owned < keysPerDay) AddResource({key, keysPerDay - owned});
}

void ResetDungeonKeys() {
    for (const kinds::Kind* key : {&kinds::bossKeys, &kinds::goldKeys, &kinds::kingKeys}) TopUp(*key);
    for (const auto& dungeon : GetPlayerData()->dungeonInstancesList) dungeon->adCount = 0;
}

void ResetDailyLogin() {
    for (const auto& calendar : GetPlayerData()->DailyLoginDataInstancesList) calendar->TodayCanClaim = true;
}

// --- A week ---

void ResetPickaxeRewards() {
    for (const auto& mine : Shared<MineInstanceListSO>().GetItems()) {
        for (const auto& reward : mine->minePickaxeRewardInstanceListSO.GetItems()) reward->Reset();
    }
}

void ResetRankableVariables() {
    Shared<RankableVariablesSO>().ResetWeeklyVariables();
    Shared<RankableVariablesSO>().ResetWorldBossVariables();
}

const RegisteredResetStep steps[] = {
    {ResetStep::DailyQuests, ResetDailyQuests},
    {ResetStep::AdSummons, ResetAdSummons},
    {ResetStep::DungeonKeys, ResetDungeonKeys},
    {ResetStep::DailyLogin, ResetDailyLogin},
    {ResetStep::DailyRouletteSpins, [] { GetPlayerData()->totalRouletteDaily = rouletteSpinsPerDay; }},
    {ResetStep::NotEnoughResourcesAdTries, PromoResourcesAdCooldownManager::ResetNotEnoughResourcesAdTries},
    {ResetStep::WorldBossKeys, [] { TopUp(kinds::worldBossTickets); }},
    {ResetStep::Mailbox, OptimizedPersistenceManager::RefreshMailBox},
    {ResetStep::DaysEntered, [] { ++Shared<PlayerTrackingDataInstance>().totalDaysEntered; }},
    {ResetStep::DoubleSpeed, [] { Shared<TimeAccelerationInstance>().ResetRemainingUses(); }},
    {ResetStep::PickaxeRewards, ResetPickaxeRewards},
    {ResetStep::RankableVariables, ResetRankableVariables},
};

}  // namespace

RegisteredResetStep::RegisteredResetStep(ResetStep step, void (*renew)()) { Steps().emplace(step, renew); }

void DailyReset() {
    RunSteps(ResetStep::DailyQuests, ResetStep::DoubleSpeed);
    OnDailyReset().Raise();
}

void WeelkyReset() {
    RunSteps(ResetStep::WeeklyIAP, ResetStep::RankableVariables);
    OnWeeklyReset().Raise();
}

void MonthlyReset() { OnMonthlyReset().Raise(); }
void YearlyReset() { OnYearlyReset().Raise(); }
