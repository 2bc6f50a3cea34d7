#include "modes/dungeons/dungeon_manager.h"

#include <fmt/format.h>

#include "ads/ads_manager.h"
#include "cards/summons/results_window.h"
#include "engine/content/named_asset.h"
#include "engine/interface/label.h"
#include "framework/remote_config_manager.h"
#include "modes/dungeons/dungeon_rewards.h"
#include "modes/dungeons/dungeon_status.h"
#include "platform/services/analytics.h"
#include "player/feature_lock.h"
#include "player/feature_time_tracker.h"
#include "player/resources_manager.h"
#include "records/liveops/vip.h"
#include "startup/saving/persistency_manager.h"
#include "startup/scenes/game_modes.h"
#include "stats/owned_effects_manager.h"
#include "widgets/badges.h"
#include "widgets/simple_panel.h"

namespace {

constexpr const char* trackedFeature = "DUNGEONS";
constexpr float badgeSeconds = 0.5f;
constexpr int framesToCompletion = 5;  // by then, all listeners that count runs have been added

const NamedAsset<BossRushDungeonSO> bossRush("boss_rush");
const NamedAsset<GoldRushDungeonSO> goldRush("gold_rush");
const NamedAsset<ZombieKingDungeonSO> zombieKing("zombie_king");

void GoInto(const DungeonSO& dungeon) {
    StartTrackingFeature(trackedFeature);
    std::string report = "DUNGEON:START:" + dungeon.GetCodeName();
    if (&dungeon != zombieKing) report += fmt::format("_{:03}", GetDungeonInstance(dungeon).GetRecord() + 1);
    SendDesignEvent(report);
    ChangeGameMode(dungeon.dungeonGameModeSO);
}

void ComeBack() {
    StopTrackingFeature(trackedFeature);
    OnDungeonExitted().Raise();
}

Routine OfferAnotherTry(const DungeonSO& dungeon) {
    co_await Frames(1);
    DungeonManager::ShowPopupGUI(dungeon);
}

// When the player returns to the main screen, reports a finished run to everything that counts such runs, and
// pays the zombie king's cards that are still owed.
class GiveDungeonRewardAction : public Component {
public:
    void Start() override {
        CheckForCompletedDungeon(*bossRush, OnBossRushCompleted());
        CheckForCompletedDungeon(*goldRush, OnGoldRushCompleted());
        CheckForCompletedDungeon(*zombieKing, OnZombieKingCompleted());
        StartRoutine(CatchUpOnKingsCards(*zombieKing, ShowSimpleClaim));
    }

private:
    void CheckForCompletedDungeon(const DungeonSO& dungeon, Event<>& completed) {
        if (GetDungeonStatus(dungeon) != DungeonStatus::Finished) return;
        ComeBack();
        StartRoutine(SetCompletion(dungeon, completed));
    }

    static Routine SetCompletion(const DungeonSO& dungeon, Event<>& completed) {
        co_await Frames(framesToCompletion);
        const bool isPrevented = GetDungeonStatus(dungeon) == DungeonStatus::Nothing;
        if (&dungeon != zombieKing && !isPrevented && DungeonManager::CanEnterDungeon(dungeon))
            DungeonManager::ShowPopupGUI(dungeon);
        SetDungeonStatus(dungeon, DungeonStatus::Nothing);
        OnUpDungeon().Raise();
        completed.Raise();
    }
};

}  // namespace

void BuildDungeons() {
    Create("Dungeon manager", nullptr, [](Object& object) {
        object.Add<DungeonManager>();
        object.Add<GiveDungeonRewardAction>();
    });
}

// --- On the main screen ---

void DungeonManager::Start() {
    UpdateAllowance();
    OnVipCalculated().Add(*this, &DungeonManager::UpdateAllowance);
    StartRoutine(WatchLocksAndKeys());
    CheckForFailedDungeon();
}

void DungeonManager::UpdateAllowance() {
    const auto* totals = Singleton<OwnedEffectsManager>::get();
    const int limit = RemoteConfigManager::GetCount("Dungeon_Ads") +
                      (totals ? totals->CalculateDungeonAdsLimitOwnedEffect() : 0);
    for (DungeonSO* dungeon : AllAssets<DungeonSO>()) dungeon->adEntranceLimit = limit;
    OnPanelUIRefresh.Raise();
}

Routine DungeonManager::WatchLocksAndKeys() {
    const std::vector<DungeonSO*> dungeons = AllAssets<DungeonSO>();
    while (true) {
        for (const DungeonSO* dungeon : dungeons) {
            const bool isOpen = FeatureLock{dungeon->unlockeableSlotSO}.IsOpen();
            if (std::exchange(GetDungeonInstance(*dungeon).unlocked, isOpen) != isOpen)
                OnPanelUIRefresh.Raise();
            SetBadge("Dungeons/" + dungeon->ID, isOpen && CanEnterDungeonWithKeys(*dungeon));
        }
        co_await Seconds(badgeSeconds);
    }
}

void DungeonManager::CheckForFailedDungeon() {
    for (const DungeonSO* dungeon : AllAssets<DungeonSO>()) {
        if (GetDungeonStatus(*dungeon) != DungeonStatus::Failed) continue;
        ComeBack();
        StartRoutine(OfferAnotherTry(*dungeon));
        SetDungeonStatus(*dungeon, DungeonStatus::Nothing);
    }
}

// --- The way in ---

int DungeonManager::CountKeys(const DungeonSO& dungeon) {
    return GetOwned(dungeon.dungeonKeySO).amountInteger;
}

int DungeonManager::CountAdEntries(const DungeonSO& dungeon) {
    return std::max(0, dungeon.adEntranceLimit - GetDungeonInstance(dungeon).adCount);
}

void DungeonManager::ShowPopupGUI(const DungeonSO& dungeon) {
    if (CanEnterDungeon(dungeon)) return OpenScreen(dungeon.dungeonName);
    GetWallet().OnResourceMissing.Raise(dungeon.dungeonKeySO);
}

void DungeonManager::EnterDungeon(const DungeonSO& dungeon) {
    if (IsChangingGameMode()) return;
    if (CanEnterDungeonWithKeys(dungeon)) return GoInto(dungeon);
    if (!CanEnterDungeonWithAds(dungeon)) return GetWallet().OnResourceMissing.Raise(dungeon.dungeonKeySO);
    WatchVideo(*this, {dungeon.GetCodeName() + "_Ad"}, [this, &dungeon] { EnterAdDungeon(dungeon); });
}

void DungeonManager::EnterAdDungeon(const DungeonSO& dungeon) {
    if (!HasNoAds()) SendDesignEvent("ADS:DUNGEON_" + Capitalize(dungeon.GetCodeName()));
    ++GetDungeonInstance(dungeon).adCount;
    AddResource({dungeon.dungeonKeySO, 1});
    ForceSaveAll();
    OnDungeonWatchAd.Raise();
    // If the reward came late, the player may be watching another video. Leaving now would lose its reward.
    if (!IsChangingGameMode() && !IsAdShowing()) GoInto(dungeon);
}

// --- For lessons ---

void DungeonManager::PreventShowDungeonPopups() {
    for (const DungeonSO* dungeon : AllAssets<DungeonSO>())
        SetDungeonStatus(*dungeon, DungeonStatus::Nothing);
    ClosePopups();
}

void DungeonManager::ClosePopups() {
    for (const DungeonSO* dungeon : AllAssets<DungeonSO>()) CloseScreen(dungeon->dungeonName);
}
