#pragma once

#include "framework/date_time.h"
#include "records/cards/cards.h"
#include "widgets/show_claim_reward_panel_action.h"

class InAppPurchaseSO;
struct StorePurchase;

// Gives players what an offer contains. These functions change the records immediately; the caller shows the
// goods and saves.

struct Goods {
    std::vector<ObtainedReward> summary;
    Cards summoned;
};
// Counts the purchase, and gives everything that the offer contains.
Goods GiveOffer(const InAppPurchaseSO& offer);

// Restores the lasting part of an earlier purchase, but never its resources. Returns false if there was
// nothing to restore.
bool RestoreEntitlement(const InAppPurchaseSO& offer, const StorePurchase& purchase);

// Call this when the main screen starts: brings "NoAds" and double speed in line with what was bought, and
// ends an expired year without advertisements.
void CheckEntitlements();
