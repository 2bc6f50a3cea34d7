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
    Event<> OnChanged;              // counters, prices, or what is on offer

    // What is free is given at once. Does nothing for what is sold out, and says so when the store cannot be
    // asked now. Answers whether anything began.
    bool Buy(const InAppPurchaseSO& offer);
    // Asks first when the season is nearly over.
    void BuySeasonPass();
    // The hero for the first purchase.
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
    std::vector<ObtainedReward> shownGoods;  // while the reward panel is open
    Cards cardsToDeal;                       // the player has them; they are shown behind that panel
};

inline InAppPurchaseSystemManager& GetShop() { return *Singleton<InAppPurchaseSystemManager>::get(); }

void BuildShop();
