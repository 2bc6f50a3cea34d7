#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"

class ResourceConfigurationSO;
class SeasonPassRewardSO;

// Owns the window "Promotion", which shows one of four views: the last request replaces whatever is up.
class PromoSystemManager : public Component {
public:
    enum class View { Recomendation, SeasonPass, NotEnoughResources, FirstPurchase };

    // The player has closed this view.
    Event<> ShowPromoSeasonPassClosed, ShowPromoRecomendationClosed;
    Event<> ShowPromoNotEnoughResourcesClosed, ShowPromoFirstPurchaseClosed;

    // Closing it leads to the recommendation.
    void ShowPromoSeasonPass(const SeasonPassRewardSO& premiumReward);
    void ShowPromoRecomendation() { Show(View::Recomendation); }
    // Answers the wallet's `OnResourceMissing`. Not during a lesson.
    void ShowPromoNotEnoughResources(ResourceConfigurationSO* resource);
    void ShowPromoFirstPurchase();

    void CloseView();  // as its cross does
    void HideUI();
    static bool ShowingPromo();

    // The video of the not-enough view.
    void WatchVideoFor(ResourceConfigurationSO* resource);

    // What the window shows.
    View view = View::Recomendation;
    const SeasonPassRewardSO* reward = nullptr;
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
