#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"

class ResourceConfigurationSO;
class SeasonPassRewardInstance;

// Controls the window "Promotion", which shows one of four views. A new request replaces the open view.
class PromoSystemManager : public Component {
public:
    enum class View { Recomendation, SeasonPass, NotEnoughResources, FirstPurchase };

    // Raised when `CloseView` closes the view with that name.
    Event<> ShowPromoSeasonPassClosed, ShowPromoRecomendationClosed;
    Event<> ShowPromoNotEnoughResourcesClosed, ShowPromoFirstPurchaseClosed;

    // When the season pass view closes, the recommendation opens.
    void ShowPromoSeasonPass(const SeasonPassRewardInstance& premiumReward);
    void ShowPromoRecomendation() { Show(View::Recomendation); }
    // Called when the wallet raises `OnResourceMissing`. Does nothing during a lesson.
    void ShowPromoNotEnoughResources(ResourceConfigurationSO* resource);
    void ShowPromoFirstPurchase();

    void CloseView();  // as if the player had pressed its cross
    void HideUI();
    static bool ShowingPromo();

    // Shows the video that the view for a missing resource offers.
    void WatchVideoFor(ResourceConfigurationSO* resource);

    // What the window is showing.
    View view = View::Recomendation;
    const SeasonPassRewardInstance* reward = nullptr;
    ResourceConfigurationSO* missing = nullptr;

    void Start() override;

private:
    void Show(View next);
    void PurchaseBehaviour();
    void CloseIfShowing(View closed);
    void PayForVideo(ResourceConfigurationSO* resource, int amount);
};

inline PromoSystemManager& GetPromotions() { return *Singleton<PromoSystemManager>::get(); }

void BuildPromotions();
