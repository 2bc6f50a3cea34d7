#include "liveops/shop/promo_system_manager.h"

#include "ads/ads_manager.h"
#include "ads/promo_resources_ad_cooldown_manager.h"
#include "engine/objects/create_manager.h"
#include "liveops/shop/in_app_purchase_system_manager.h"
#include "liveops/shop/promo_views.h"
#include "player/recharge_manager.h"
#include "player/resources_manager.h"
#include "records/liveops/shop.h"
#include "records/onboarding/lessons.h"
#include "records/shared.h"
#include "rewards/reward_pieces.h"
#include "startup/saving/persistency_manager.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

using View = PromoSystemManager::View;

class PromotionWindow : public ISimplePanel {
    void Build() override {
        darkness = Darkness::Promotion;
        touchDelay = 0.4f;  // the offer may open under a thumb that digs quickly
        room = &AddBox(*this, Fill(), "Offer").GetObject();
        _uiView = &room->Add<ViewContainer>(ViewContainer::State::Hidden, ViewContainer::Style::Fade);
    }

    void Opened() override {
        DestroyChildren(*room);
        Create("View", room,
               [](Object& object) {
                   object.Add<Box>();
                   const WindowParts window = AddView(object).window;
                   window.close.OnClick.Add(GetPromotions(), &PromoSystemManager::CloseView);
               })
            .GetInChildren<ViewContainer>()
            ->Show();
    }

    static PromoSheet AddView(Object& parent) {
        const PromoSystemManager& promotions = GetPromotions();
        switch (promotions.view) {
            case View::SeasonPass:
                return AddSeasonPassView(parent, *promotions.reward);
            case View::NotEnoughResources:
                return AddNotEnoughResourcesView(parent, *promotions.missing);
            case View::FirstPurchase:
                return AddFirstPurchaseView(parent);
            case View::Recomendation:
                break;
        }
        return AddRecomendationView(parent);
    }

    Object* room = nullptr;
};
const RegisteredWindow<PromotionWindow> promotionWindow("Promotion");

}  // namespace

void PromoSystemManager::Start() {
    GetWallet().OnResourceMissing.Add(*this, &PromoSystemManager::ShowPromoNotEnoughResources);
    GetShop().OnPurchaseEnded.Add(*this, &PromoSystemManager::PurchaseBehaviour);
}

// After a purchase, the recommendation is rebuilt, and the season pass view closes.
void PromoSystemManager::PurchaseBehaviour() {
    if (ShowingPromo() && view == View::Recomendation) return ShowPromoRecomendation();
    CloseIfShowing(View::SeasonPass);
}

void PromoSystemManager::ShowPromoSeasonPass(const SeasonPassRewardInstance& premiumReward) {
    reward = &premiumReward;
    Show(View::SeasonPass);
}

void PromoSystemManager::ShowPromoNotEnoughResources(ResourceConfigurationSO* resource) {
    if (IsLessonRunning()) return;
    missing = resource;
    Show(View::NotEnoughResources);
}

void PromoSystemManager::ShowPromoFirstPurchase() {
    if (!Shared<FirstInAppPurchaseSO>().isClaimed) Show(View::FirstPurchase);
}

void PromoSystemManager::Show(View next) {
    view = next;
    OpenScreen("Promotion");
}

void PromoSystemManager::CloseView() {
    if (!ShowingPromo()) return;
    switch (view) {
        case View::SeasonPass:
            ShowPromoSeasonPassClosed.Raise();
            return ShowPromoRecomendation();
        case View::Recomendation:
            ShowPromoRecomendationClosed.Raise();
            break;
        case View::NotEnoughResources:
            ShowPromoNotEnoughResourcesClosed.Raise();
            break;
        case View::FirstPurchase:
            ShowPromoFirstPurchaseClosed.Raise();
            break;
    }
    HideUI();
}

void PromoSystemManager::CloseIfShowing(View closed) {
    if (view == closed) CloseView();
}

void PromoSystemManager::HideUI() { CloseScreen("Promotion"); }
bool PromoSystemManager::ShowingPromo() { return IsScreenOpen("Promotion"); }

void PromoSystemManager::WatchVideoFor(ResourceConfigurationSO* resource) {
    const ShortageOfferSO* offer = ShortageOfferSO::Find(resource);
    if (!offer || !IsResourceAdAvailable(resource)) return;
    WatchVideo(*this, {offer->placement, offer->designEvent},
               [this, resource, amount = offer->videoAmount] { PayForVideo(resource, amount); });
}

void PromoSystemManager::PayForVideo(ResourceConfigurationSO* resource, int amount) {
    Singleton<PromoResourcesAdCooldownManager>::get()->UseTry(resource);
    AddResource({resource, amount});
    RechargeManager::CheckForResourcesOverflow();
    ForceSaveAll();
    PlayRewardAudio();
    FlyReward(resource->resourceIcon, promotionWindow.Get().GetObject());
    CloseIfShowing(View::NotEnoughResources);
}

void BuildPromotions() { CreateManager<PromoSystemManager>("Promotions"); }
