#include "cards/summons/shop_manager.h"

#include <algorithm>

#include "ads/ads_manager.h"
#include "battle/campaign/global_level_manager.h"
#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "cards/summons/results_window.h"
#include "engine/objects/create_manager.h"
#include "player/feature_lock.h"
#include "player/resources_manager.h"
#include "records/liveops/quest_types.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "startup/saving/persistency_manager.h"
#include "widgets/badges.h"
#include "widgets/lock_cover.h"
#include "widgets/simple_panel.h"

namespace {

bool MayOpen(const ShopSectionSO& section) {
    return FeatureLock{.slot = section.unlockeableSlot}.IsReached() ||
           IsLedTo(section.openingQuest, section.openingLesson);
}

bool IsAskedForByMission(const ShopSectionInstance& section) {
    const auto* wanted = GetCurrentQuestType<GameplayQuestSummonSO>();
    return wanted && wanted->targetShopSection == section.GetModel() && !GetCurrentQuest()->IsCompleted;
}

Event<ShopSectionInstance&>& EventOf(SummonKind kind) {
    if (kind == SummonKind::Little) return OnSummonLittle();
    return kind == SummonKind::Ad ? OnSummonAd() : OnSummonBig();
}

}  // namespace

void BuildSummonShop() { CreateManager<ShopManager>("Summon shop"); }

void ShopManager::Start() {
    for (const auto& section : GetShopSections()) section->UpgradeShopSection(0);
    OnQuestClaimed().Add(*this, &ShopManager::Refresh);
    OnNewQuestSetted().Add(*this, &ShopManager::Refresh);
    if (auto* campaign = Singleton<GlobalLevelManager>::get())
        campaign->OnBossClearedAndStageStarted.Add(*this, &ShopManager::Refresh);
    Refresh();
    StartRoutine(CheckForNotifications());
}

// --- Summoning ---

bool ShopManager::Summon(ShopSectionInstance& section, SummonKind kind) {
    const ShopSectionSO& model = *section.GetModel();
    if (!section.isUnlocked || kind == SummonKind::Ad || model.summonObjects.GetModels().empty())
        return false;
    const bool isPaid =
        kind == SummonKind::Pity ? section.IsPityFull() : TryPay(ResourceAmount(model.GetCost(kind)));
    if (isPaid) HandOut(section, kind);
    return isPaid;
}

void ShopManager::SummonForVideo(ShopSectionInstance& section) {
    if (!section.IsVideoReady()) return;
    const ShopSectionSO& model = *section.GetModel();
    const ResourceAmount price(model.adSummonCost);
    if (!PlayerCanAfford(price)) return GetWallet().OnResourceMissing.Raise(price.GetModel());
    WatchVideo(*this, {"Summon" + model.ID + "_Ad", "ADS:SUMMON_" + model.sectionName}, [=, this, &section] {
        SubstractResources(price);  // only now, because a cancelled video gives no cards
        CloseScreen("Free summon");
        HandOut(section, SummonKind::Ad);
    });
}

void ShopManager::HandOut(ShopSectionInstance& section, SummonKind kind) {
    const Cards cards = section.Summon(kind);
    GetPlayerData()->AddCard(cards);
    EventOf(kind).Raise(section);
    OnRecalculateTotalPower().Raise();
    Refresh();
    if (kind == SummonKind::Little || kind == SummonKind::Big) section.isNotifying = false;
    ForceSaveAll();
    ShowSummonResults(cards, section);
}

// --- Locks and dots ---

void ShopManager::Refresh() {
    for (const auto& section : GetShopSections()) section->isNotifying = IsAskedForByMission(*section);
    UnlockSections();
    ShowBadges();
    OnChanged.Raise();
}

void ShopManager::UnlockSections() {
    for (const auto& section : GetShopSections()) {
        const ShopSectionSO& model = *section->GetModel();
        if (section->isUnlocked || !MayOpen(model)) continue;
        section->isUnlocked = true;
        section->isNotifying = !model.SellsTags();
        OnChanged.Raise();
    }
}

Routine ShopManager::CheckForNotifications() {
    for (;;) {
        co_await Seconds(lockCheckSeconds);
        UnlockSections();
        const DateTime now = TarselDateTimeParser::DateTimeUtcNow();
        for (const auto& section : GetShopSections()) {
            DateTime& limit = section->disabledTimeLimit;
            limit = std::min(limit, now + section->adCooldownSeconds);  // the clock may have gone back
            if (!section->isOnCooldown || now < limit) continue;
            section->isOnCooldown = false;
            OnChanged.Raise();
        }
        ShowBadges();
    }
}

void ShopManager::ShowBadges() const {
    bool hasVideo = false;
    for (const auto& section : GetShopSections()) {
        const std::string& id = section->GetModel()->ID;
        SetBadge("Shop/Summon:" + id, section->isUnlocked && section->isNotifying);
        SetBadge("Summon mission/" + id, section->isUnlocked && IsAskedForByMission(*section));
        hasVideo = hasVideo || section->IsVideoReady();
    }
    // The shop's tab shows a film icon only if it has no red dot.
    SetBadge("Shop video", hasVideo && !IsBadgeOn("Shop"));
}
