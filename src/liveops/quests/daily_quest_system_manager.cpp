#include "liveops/quests/daily_quest_system_manager.h"

#include <algorithm>

#include "ads/ads_manager.h"
#include "battle/campaign/global_level_manager.h"
#include "battle/spawn_manager.h"
#include "engine/objects/create_manager.h"
#include "framework/saturating.h"
#include "framework/stable_sort.h"
#include "liveops/quests/summon_counts.h"
#include "platform/preferences.h"
#include "player/feature_lock.h"
#include "player/resources_manager.h"
#include "records/cards/summons.h"
#include "records/liveops/calendars.h"
#include "records/modes/dungeons.h"
#include "records/preference_names.h"
#include "records/shared.h"
#include "rewards/claims.h"
#include "widgets/badges.h"
#include "widgets/timer_object.h"

namespace {

using enum DailyQuestType;
using Quest = std::shared_ptr<DailyQuestInstance>;

constexpr int framesForTheFight = 3;  // by then, the fight's managers exist
constexpr float badgeSeconds = 2;     // between checks: a quest's lock may open at any time

std::vector<Quest>& Quests() { return Shared<DailyQuestInstanceListSO>().GetItems(); }

bool IsListed(const Quest& quest) { return FeatureLock{quest->GetModel()->unlockingSlotSO}.IsOpen(); }
bool IsReady(const Quest& quest) { return FindClaimState(*quest) == ClaimState::Ready && IsListed(quest); }

Quest FindQuest(std::string_view id) {
    const auto found =
        std::ranges::find_if(Quests(), [&](const Quest& quest) { return quest->GetModel()->ID == id; });
    return found != Quests().end() ? *found : nullptr;
}

void CheckInstancesForNotification() {
    bool isNormalReady = false, isBonusReady = false;
    for (const Quest& quest : Quests()) {
        if (IsReady(quest)) (quest->GetModel()->isBonusDaily ? isBonusReady : isNormalReady) = true;
    }
    SetBadge("Daily quests", isNormalReady);
    SetBadge("Daily quests video", isBonusReady && !isNormalReady);
}

}  // namespace

// --- Counting ---

template <class... Args>
void DailyQuestSystemManager::CountOn(Event<Args...>& event, DailyQuestType type) {
    event.Add(*this, [this, type](Args...) { UpdateQuestsCounters(type); });
}

// Listens to these events before anything starts, so that it misses none of them.
void DailyQuestSystemManager::Wake() {
    CountOn(OnClaimedQuest, Complete_Daily_Quests);
    CountOn(OnBossRushCompleted(), Clear_Boss_Rush);
    CountOn(OnGoldRushCompleted(), Clear_Gold_Rush);
    CountOn(OnZombieKingCompleted(), Clear_Zombie_King);
    CountOn(AdsManager::OnVideoCounted(), Watch_Ads);
    ListenToSummons(*this,
                    [this](const ShopSectionSO&, int cards) { UpdateQuestsCounters(Summon_Items, cards); });
    OnDailyReset().Add(*this, [this] { OnChanged.Raise(); });
    // Waits for the resets, so that a Special Ops level counts for today's quests.
    OnResetActionEnded().Add(*this, [this] {
        if (preferences::GetInt(preferences::hasWonSpecialOps) == 0) return;
        // If it is past midnight, but the quests have not been renewed yet, keep the win for the new ones.
        if (GetNextDailyReset() <= TarselDateTimeParser::DateTimeUtcNow()) return;
        preferences::SetWithSave(preferences::hasWonSpecialOps, 0);
        UpdateQuestsCounters(Clear_Special_Ops);
    });
    OnChanged.Add(*this, [] { CheckInstancesForNotification(); });
}

void DailyQuestSystemManager::Start() {
    StartRoutine(ListenToTheFight());
    StartRoutine(WatchBadges());
}

Routine DailyQuestSystemManager::ListenToTheFight() {
    co_await Frames(framesForTheFight);
    if (auto* campaign = Singleton<GlobalLevelManager>::get())
        CountOn(campaign->OnStageCleared, Clear_Stages);
    if (auto* spawner = Singleton<SpawnManager>::get()) CountOn(spawner->OnDefeatedEnemy, Defeat_Enemies);
}

void DailyQuestSystemManager::UpdateQuestsCounters(DailyQuestType type, int amount) {
    for (const Quest& quest : Quests()) {
        if (quest->QuestType() == type) quest->SetCurrentAmount(AddSaturating(quest->currentAmount, amount));
    }
    OnChanged.Raise();
}

Routine DailyQuestSystemManager::WatchBadges() {
    for (;;) {
        CheckInstancesForNotification();
        co_await Seconds(badgeSeconds);
    }
}

// --- Claiming ---

std::vector<Quest> DailyQuestSystemManager::ListQuests() {
    const auto rank = [](const Quest& quest) {
        return std::pair(FindClaimState(*quest), quest->GetModel()->isBonusDaily);
    };
    StableSort(Quests(), [&](const Quest& left, const Quest& right) { return rank(left) < rank(right); });
    std::vector<Quest> listed;
    std::ranges::copy_if(Quests(), std::back_inserter(listed), IsListed);
    return listed;
}

void DailyQuestSystemManager::RequestClaim(std::string id) {
    const Quest quest = FindQuest(id);
    if (!quest || !IsReady(quest)) return;
    if (!quest->GetModel()->isBonusDaily) return ClaimUnit(id);
    WatchVideo(*this, {"DailyQuest_Ad", "ADS:DAILYQUEST"}, [this, id] { ClaimUnit(id); });
}

void DailyQuestSystemManager::ClaimUnit(const std::string& id) {
    const Quest quest = FindQuest(id);
    Claim(*quest, [&] {
        AddResource(ResourceAmount(quest->RewardSpecification()));
        OnClaimedQuest.Raise();
    });
}

void BuildDailyQuests() { CreateManager<DailyQuestSystemManager>("Daily quest system"); }
