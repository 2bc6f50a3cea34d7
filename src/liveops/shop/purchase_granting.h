#pragma once

#include "framework/date_time.h"
#include "records/cards/cards.h"
#include "widgets/show_claim_reward_panel_action.h"

class CharacterUnitSO;
class InAppPurchaseSO;
struct StorePurchase;

// What an offer gives. All of it changes the records at once; none of it shows or saves anything.

// A hero as the reward panel shows him.
ObtainedReward Portray(const CharacterUnitSO& hero);

struct Goods {
    std::vector<ObtainedReward> summary;
    Cards summoned;
};
// Counts the purchase, and gives all that it brings.
Goods GiveOffer(const InAppPurchaseSO& offer);

// Gives back what lasts of an earlier purchase, and never its resources. Answers whether the player lacked
// it.
bool RestoreEntitlement(const InAppPurchaseSO& offer, const StorePurchase& purchase);

// At the start of the main screen: brings "NoAds" and double speed in line with what was bought, and ends a
// year without advertisements that is over.
void CheckEntitlements();
