#include "stats/player_statistics_upgrade_manager.h"

#include "player/persistency_loaded.h"
#include "player/resources_manager.h"
#include "player/unlocking_manager.h"
#include "records/liveops/quest_types.h"
#include "records/player/player.h"
#include "records/player/unlocking.h"
#include "records/stats/statistics.h"

const AssetClasses<UpgradePressingTimingRulesSO> timingClasses;

void UpgradePressingTimingRulesSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("originalDelaySeconds", originalDelaySeconds);
    fields("minimumDelaySeconds", minimumDelaySeconds);
    fields("diminishingDelayFactor", diminishingDelayFactor);
}

void UpgradePressingTimingRulesSO::Check(const ContentComplaint& complain) const {
    if (minimumDelaySeconds <= 0) complain("minimumDelaySeconds must be above 0");
}

bool PlayerStatisticsUpgradeManager::CanAfford(const StatisticInstance& statistic) const {
    const auto* wallet = Singleton<ResourcesManager>::get();
    const Specification& cost = statistic.CurrentCost;
    return wallet && wallet->PlayerCanAfford(cost.specificationResource, cost.specificationNumberIdleNumber);
}

void PlayerStatisticsUpgradeManager::UpgradeStatistic(StatisticInstance& statistic) {
    OnUpgradeStatisticCalled.Raise(&statistic);
    if (statistic.locked || statistic.level >= statistic.GetModel()->maxLevel || !CanAfford(statistic))
        return;
    const Specification price = statistic.CurrentCost;
    Singleton<ResourcesManager>::get()->SubstractResources(price.specificationResource,
                                                           price.specificationNumberIdleNumber);
    statistic.Upgrade();
    TryToUnlockAllStats();
    OnUpgradedStatistic.Raise(&statistic);
}

void PlayerStatisticsUpgradeManager::TryToUnlockAllStats() {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return;
    for (const auto& statistic : player->Statistics) {
        const UnlockeableSlotSO* lock = statistic->GetModel()->unlockeableSlotSO;
        if (statistic->locked && lock && UnlockingManager::CheckIfUnlock(lock->UnlockingSpecification)) {
            statistic->locked = false;
            OnStatisticUnlocked.Raise();
        }
    }
}

void PlayerStatisticsUpgradeManager::Start() {
    TryToUnlockAllStats();
    if (onPersistencyLoaded)
        onPersistencyLoaded->emptyEvent.Add(*this, &PlayerStatisticsUpgradeManager::TryToUnlockAllStats);
}

const StatisticSO* FindStatisticForMission() {
    const auto* asked = GetCurrentQuestType<GameplayQuestUpgradeStatisticSO>();
    if (!asked || GetCurrentQuest()->IsCompleted) return nullptr;
    const StatisticSO* wanted = asked->statisticRelatedModel;
    for (;;) {
        const StatisticInstance* statistic = GetPlayerData()->GetStatistic(wanted);
        if (!statistic || !statistic->locked || !wanted->unlockeableSlotSO) return wanted;
        wanted = wanted->unlockeableSlotSO->UnlockingSpecification.StatRequired;
    }
}
