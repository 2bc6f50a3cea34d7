#include "liveops/shop/in_app_purchase_system_manager.h"

#include <utility>

#include "cards/summons/results_window.h"
#include "characters/player_character_gear_manager.h"
#include "engine/objects/create_manager.h"
#include "liveops/resets/reset_steps.h"
#include "liveops/seasonpass/season_pass_manager.h"
#include "liveops/shop/offers.h"
#include "liveops/shop/purchase_granting.h"
#include "liveops/shop/purchase_ledger.h"
#include "liveops/shop/purchase_queue.h"
#include "liveops/vip/vip_system_manager.h"
#include "platform/log.h"
#include "player/recharge_manager.h"
#include "records/liveops/calendars.h"
#include "records/liveops/season_pass.h"
#include "records/shared.h"
#include "records/upgrades/research.h"
#include "rewards/claims.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/connectivity.h"
#include "widgets/badges.h"
#include "widgets/lock_cover.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr std::int64_t lateSeasonSeconds = 3 * DateTime::secondsPerDay;
constexpr float fullDiskSeconds = 10;  // between two tries to save a purchase

const Sound purchaseSound("purchase");

void RenewOffers(IAPRenewalType period) {
    for (const auto& offer : GetOffers()) {
        if (offer->GetModel()->purchaseType == period) offer->Reset();
    }
}
const RegisteredResetStep resetDailyIAP(ResetStep::DailyIAP, [] { RenewOffers(IAPRenewalType::Daily); });
const RegisteredResetStep resetWeeklyIAP(ResetStep::WeeklyIAP, [] { RenewOffers(IAPRenewalType::Weekly); });

// Between two seasons, the pass would unlock nothing, and the next season would take it away.
bool IsPassOfEndedSeason(const InAppPurchaseSO& offer) {
    return offer.entitlement == Entitlement::SeasonPass && GetSeasonPass().IsOver();
}

std::vector<bool> ListWhatIsOnOffer() {
    std::vector<bool> shown;
    for (const auto& offer : GetOffers()) shown.push_back(IsOnOffer(*offer->GetModel()));
    return shown;
}

}  // namespace

void InAppPurchaseSystemManager::Start() {
    CheckEntitlements();
    TellChange();
    StartRoutine(WatchOffers());
    for (Event<>* change :
         {&OnDailyReset(), &OnWeeklyReset(), &OnResearchCompleted(), &OnNewCharacterGetted()})
        change->Add(*this, &InAppPurchaseSystemManager::TellChange);
    OnOkButtonPressed().Add(*this, &InAppPurchaseSystemManager::DealSummonedCards);
    // Delivers purchases only after the resets: a new player's wallet is emptied while the mode begins, and a
    // new day renews the limits of the offers.
    OnResetActionEnded().Add(*this, &InAppPurchaseSystemManager::BeginDelivering);
}

Routine InAppPurchaseSystemManager::WatchOffers() {
    for (std::vector<bool> shown = ListWhatIsOnOffer();;) {
        co_await Seconds(lockCheckSeconds);
        if (std::exchange(shown, ListWhatIsOnOffer()) != shown) TellChange();
    }
}

void InAppPurchaseSystemManager::TellChange() {
    SetBadge("Shop/Periodic/Free gems", !IsSoldOut(*offers::dailyGems.Get()));
    SetBadge("Shop/Special/First purchase", Shared<FirstInAppPurchaseSO>().IsClaimable());
    OnChanged.Raise();
}

// --- Buying ---

bool InAppPurchaseSystemManager::Buy(const InAppPurchaseSO& offer) {
    // If the clock was set back, a season may run again whose pass is paid for, but not delivered. Deliver it
    // first, so that it is not sold twice.
    if (offer.entitlement == Entitlement::SeasonPass && isDelivering) Deliver();
    if (IsSoldOut(offer)) return false;
    if (IsPassOfEndedSeason(offer)) {
        ShowNotice("The season is over.");
        return false;
    }
    if (offer.IsFree()) {
        GiveOffer(offer);
        PlayRewardAudio();
        ForceSaveAll();
        TellChange();
        return true;
    }
    auto* queue = Singleton<PurchaseQueue>::get();
    if (!queue || !queue->IsStoreReady() || !isDelivering) {
        ShowNotice("The store cannot be reached right now.");
        return false;
    }
    if (queue->IsBusy()) {
        ShowNotice("The store is still working on your last purchase.");
        return false;
    }
    // Notes the season's end with the purchase, as a pass is restored only within its own season.
    queue->Request(offer,
                   offer.entitlement == Entitlement::SeasonPass ? GetSeasonPass().seasonPassLimitDate : "");
    OnPurchaseInitialized.Raise();
    return true;
}

void InAppPurchaseSystemManager::BuySeasonPass() {
    if (IsSoldOut(*offers::seasonPass.Get())) return;
    if (GetSeasonPass().GetSecondsLeft().value_or(lateSeasonSeconds) < lateSeasonSeconds)
        return OpenScreen("Late season");
    Buy(*offers::seasonPass.Get());
}

void InAppPurchaseSystemManager::TellFailure(std::string reason) {
    if (reason != userCancelled) ShowNotice("The purchase failed. Nothing was charged.");
    TellChange();
}

void InAppPurchaseSystemManager::ClaimFirstPurchase() {
    auto& present = Shared<FirstInAppPurchaseSO>();
    Claim(present.areRequisitesCompleted, present.isClaimed,
          [&] { GetNewCharacter(present.characterToGive); });
    TellChange();
}

// --- Granting ---

void InAppPurchaseSystemManager::BeginDelivering() {
    auto* queue = Singleton<PurchaseQueue>::get();
    if (!queue || std::exchange(isDelivering, true)) return;
    queue->OnStoreStarted.Add(*this, &InAppPurchaseSystemManager::TellChange);
    queue->OnPurchaseFailed.Add(*this, &InAppPurchaseSystemManager::TellFailure);
    queue->OnArrived.Add(*this, &InAppPurchaseSystemManager::Deliver);
    GetPassManager().OnSeasonRunsAgain.Add(*this, &InAppPurchaseSystemManager::Deliver);
    if (auto* cloud = Singleton<ClientServerContainerController>::get())
        cloud->AddIAPListeners(OnPurchaseInitialized);
    Deliver();
}

void InAppPurchaseSystemManager::Deliver() {
    PurchaseQueue& queue = *Singleton<PurchaseQueue>::get();
    if (!GetSeasonPass().IsOver()) queue.TakeUpKept();
    while (const std::optional<StorePurchase> purchase = queue.Take()) {
        const InAppPurchaseSO& offer = *FindProductOffer(purchase->productId)->GetModel();
        if (purchase->isRestored) {
            if (RestoreEntitlement(offer, *purchase)) EndPurchase();
        } else if (!purchase_ledger::IsGranted(*purchase)) {
            if (IsPassOfEndedSeason(offer)) {
                ShowNotice("This season is over. Your pass is kept for the next one.");
                queue.Keep(*purchase);  // unconfirmed: the store reports it again at the next start
                continue;
            }
            if (!purchase_ledger::WriteAhead(*purchase)) {
                queue.PutBack(*purchase);
                if (!nextDelivery.IsRunning()) nextDelivery = StartRoutine(DeliverLater());
                return;
            }
            CompletePurchase(offer);
        }
        queue.ConfirmOnceSaved(purchase->transactionId);
    }
}

Routine InAppPurchaseSystemManager::DeliverLater() {
    while (Singleton<PurchaseQueue>::get()->HasPaid()) {
        ShowNotice("Your purchase will arrive once it can be saved. Is the storage full?");
        co_await Seconds(fullDiskSeconds);
        Deliver();
    }
}

void InAppPurchaseSystemManager::CompletePurchase(const InAppPurchaseSO& offer) {
    LogInfo("Purchase Complete " + offer.idPurchase);
    const Goods goods = GiveOffer(offer);
    EndPurchase();
    cardsToDeal.insert(cardsToDeal.end(), goods.summoned.begin(), goods.summoned.end());
    ShowGoods(goods.summary);
}

void InAppPurchaseSystemManager::EndPurchase() {
    VIPSystemManager::CalculateVIP();
    RechargeManager::CheckForResourcesOverflow();
    TellChange();
    OnPurchaseEnded.Raise();
}

// Purchases that arrive together share one panel.
void InAppPurchaseSystemManager::ShowGoods(const std::vector<ObtainedReward>& summary) {
    shownGoods.insert(shownGoods.end(), summary.begin(), summary.end());
    PlayOneShotUI(purchaseSound);
    ShowRewardsObtained(shownGoods, "Thank you\nfor your purchase!");
}

void InAppPurchaseSystemManager::DealSummonedCards() {
    shownGoods.clear();
    if (!cardsToDeal.empty()) ShowSimpleClaim(std::exchange(cardsToDeal, {}));
}

void BuildShop() { CreateManager<InAppPurchaseSystemManager>("Offers"); }
