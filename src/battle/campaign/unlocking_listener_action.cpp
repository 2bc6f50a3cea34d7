#include "battle/campaign/unlocking_listener_action.h"

#include "battle/campaign/global_level_manager.h"
#include "engine/objects/create_manager.h"
#include "player/unlocking_manager.h"
#include "records/liveops/quests.h"
#include "stats/player_statistics_upgrade_manager.h"

namespace {

class UnlockingListenerAction : public Component {
public:
    void Start() override {
        auto* campaign = Singleton<GlobalLevelManager>::get();
        if (!campaign) return;
        campaign->OnStageCleared.Add(*this, &UnlockingListenerAction::OpenLocks);
        OnQuestClaimed().Add(*this, &UnlockingListenerAction::OpenLocks);
        OnNewQuestSetted().Add(*this, &UnlockingListenerAction::OpenLocks);
    }

private:
    void OpenLocks() {
        UnlockingManager::CheckAndUpdatePlayerUnlockables();
        if (auto* shop = Singleton<PlayerStatisticsUpgradeManager>::get()) shop->TryToUnlockAllStats();
    }
};

}  // namespace

void BuildUnlockingListener() { CreateManager<UnlockingListenerAction>("Locks"); }
