#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "records/cards/cards.h"
#include "widgets/show_claim_reward_panel_action.h"

class InAppPurchaseSO;
struct StorePurchase;

// The shop on the main screen: starts purchases, and grants those that the queue holds (purchase_queue.h).
class InAppPurchaseSystemManager : public Component {
public:
    Event<> OnPurchaseInitialized;  // a request went to the store
    Event<> OnPurchaseEnded;        // a purchase was granted or restored
    Event<> OnChanged;              // counters, prices or offers have changed

    // Starts a purchase, or immediately gives a free offer. Does nothing if the offer is sold out, and shows
    // a notice if the store cannot be reached. Returns whether anything was started or given.
    bool Buy(const InAppPurchaseSO& offer);
    // If the season is nearly over, first asks whether the player really wants to buy the pass.
    void BuySeasonPass();
    // Gives the hero for the first purchase, once.
    void ClaimFirstPurchase();

    void Start() override;

private:
    void BeginDelivering();
    void Deliver();
    Routine DeliverLater();
    void CompletePurchase(const InAppPurchaseSO& offer);
    void EndPurchase();
    void ShowGoods(const std::vector<ObtainedReward>& summary);
    void DealSummonedCards();
    void TellFailure(std::string reason);
    void TellChange();
    Routine WatchOffers();

    bool isDelivering = false;
    RoutineHandle nextDelivery;
    std::vector<ObtainedReward> shownGoods;  // in the open reward panel
    Cards cardsToDeal;                       // already given to the player; shown after the reward panel
};

inline InAppPurchaseSystemManager& GetShop() { return *Singleton<InAppPurchaseSystemManager>::get(); }

void BuildShop();
