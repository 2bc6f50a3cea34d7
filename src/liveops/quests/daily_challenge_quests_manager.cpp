#include "liveops/quests/daily_challenge_quests_manager.h"

#include <fmt/format.h>

#include "ads/ads_manager.h"
#include "battle/campaign/global_level_manager.h"
#include "characters/player_character_gear_manager.h"
#include "liveops/quests/research_counts.h"
#include "liveops/quests/summon_counts.h"
#include "platform/services/analytics.h"
#include "player/resources_manager.h"
#include "records/cards/chests.h"
#include "records/liveops/calendars.h"
#include "records/modes/dungeons.h"
#include "records/modes/mine.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "records/specialops/special_ops.h"
#include "records/stats/statistics.h"
#include "records/upgrades/blessings.h"
#include "records/upgrades/research.h"
#include "rewards/claims.h"
#include "stats/player_statistics_upgrade_manager.h"

namespace {

using enum DailyChallengeQuestType;

constexpr int framesForTheFight = 4;  // by then, the fight's managers exist

// The events that move a quest by one step.
constexpr struct {
    Event<>& (*event)();
    DailyChallengeQuestType type;
} counters[] = {
    {AdsManager::OnVideoCounted, Watch_Ads},   {OnMinedTile, Destroy_Mine_Tiles},
    {OnFlyingChestClaimed, Open_Flying_Chest}, {OnBossRushCompleted, Clear_Boss_Rush},
    {OnGoldRushCompleted, Clear_Gold_Rush},    {OnZombieKingCompleted, Clear_Zombie_King},
    {OnBlessingObtained, Receive_Blessing},    {OnCharacterEnhanced, Enhance_Character},
};

}  // namespace

// --- Counting ---

void DailyChallengeQuestsManager::InitializeQuestCounters() {
    for (const auto& counter : counters) {
        counter.event().Add(*this, [this, &counter] { UpdateQuestCounters(counter.type, 1); });
    }
    ListenToSummons(*this, [this](const ShopSectionSO& section, int cards) { CountSummon(section, cards); });
    OnResearchCompleted().Add(*this, &DailyChallengeQuestsManager::CheckLevelsReached);
    OnResetActionEnded().Add(*this, &DailyChallengeQuestsManager::CheckSpecialOpsLevels);
}

Routine DailyChallengeQuestsManager::ListenToTheFight() {
    co_await Frames(framesForTheFight);
    if (!GetPlayerData()) co_return;
    if (auto* statistics = Singleton<PlayerStatisticsUpgradeManager>::get()) {
        statistics->OnUpgradedStatistic.Add(*this, [this](StatisticInstance*) { CheckLevelsReached(); });
    }
    if (auto* campaign = Singleton<GlobalLevelManager>::get()) {
        for (Event<>* event :
             {&campaign->OnBossClearedAndStageStarted, &campaign->OnRoundCleared, &campaign->OnStageFailed}) {
            event->Add(*this, &DailyChallengeQuestsManager::CheckInstancesLevelQuest);
        }
    }
    CheckInstancesLevelQuest();
    CheckSpecialOpsLevels();
    CheckLevelsReached();
}

void DailyChallengeQuestsManager::UpdateQuestCounters(DailyChallengeQuestType type, int value) {
    for (DailyChallengeQuestInstance* quest : GetDailyChallenge().ListQuests()) {
        if (quest->GetModel()->type == type) quest->AddStep(value);
    }
    OnChanged.Raise();
}

// Every quest that names the section adds the cards to all quests of its type. So if there are two such
// quests, both count double.
void DailyChallengeQuestsManager::CountSummon(const ShopSectionSO& section, int cards) {
    for (const DailyChallengeQuestInstance* quest : GetDailyChallenge().ListQuests()) {
        if (quest->GetModel()->shopSectionModel == &section)
            UpdateQuestCounters(quest->GetModel()->type, cards);
    }
}

void DailyChallengeQuestsManager::CheckInstancesLevelQuest() {
    for (DailyChallengeQuestInstance* quest : GetDailyChallenge().ListQuests()) {
        const GlobalLevelContext& target = quest->GetModel()->globalLevelContext;
        if (target.targetDifficulty && target.IsLevelTriedOrPassed(GetPlayerData()->globalLevelProgression))
            quest->AddStep(1);
    }
    OnChanged.Raise();
}

void DailyChallengeQuestsManager::CheckSpecialOpsLevels() {
    const InteractiveMapInstance* map = GetSpecialOpsMap();
    if (!map) return;
    for (const DailyChallengeQuestInstance* quest : GetDailyChallenge().ListQuests()) {
        const InteractiveLevelInstance* level = map->FindLevel(quest->GetModel()->targetLevel);
        if (level && level->isCompleted) UpdateQuestCounters(quest->GetModel()->type, 1);
    }
}

// Updates quests that ask for a level of a statistic, or for research.
void DailyChallengeQuestsManager::CheckLevelsReached() {
    for (DailyChallengeQuestInstance* quest : GetDailyChallenge().ListQuests()) {
        if (const StatisticInstance* statistic =
                GetPlayerData()->GetStatistic(quest->GetModel()->statistic)) {
            quest->SetValue(statistic->level);
        } else if (quest->GetModel()->type == Complete_Research) {
            quest->SetValue(SumResearchLevels());
        }
    }
    OnChanged.Raise();
}

// --- Claiming ---

void DailyChallengeQuestsManager::ClaimUnit(std::string id) {
    for (const auto& day : GetDailyChallenge().dayInstances.GetItems()) {
        for (const auto& quest : day->quests.GetItems()) {
            if (!day->isUnlocked || quest->GetModel()->ID != id) continue;
            Claim(*quest, [&] {
                SendDesignEvent(fmt::format("DAILYCHALLENGE:QUESTS_PROGRESSION:{}_QUEST_{}",
                                            day->GetModel()->ID, day->quests.GetIndexOf(quest) + 1));
                AddResource(ResourceAmount(quest->GetModel()->reward));
                OnClaimedQuest.Raise();
                OnChanged.Raise();
            });
        }
    }
}
