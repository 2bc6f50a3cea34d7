#pragma once

#include "engine/content/named_asset.h"
#include "records/liveops/shop.h"

// What can be said about offers without changing anything.

namespace offers {

using Offer = NamedAsset<InAppPurchaseSO>;

inline const Offer dailyGems("daily_gems");
inline const Offer weeklyMine("weekly_mine");
inline const Offer noAds("no_ads");
inline const Offer yearlyNoAds("yearly_no_ads");
inline const Offer permanentSpeedx2("permanent_speed");
inline const Offer seasonPass("season_pass");

}  // namespace offers

// Its list of resources, as research has enlarged it.
std::vector<ResourceAmount> ListResources(const InAppPurchaseSO& offer);
// The store's text; the list price in dollars until the store has answered; "FREE".
std::string GetLocalizedPrice(const InAppPurchaseSO& offer);

bool HasCharacter(const CharacterUnitSO* model);
bool IsOnOffer(const InAppPurchaseSO& offer);  // in the shop's pages
bool IsSoldOut(const InAppPurchaseSO& offer);  // also the pack of a hero whom the player has

std::vector<const InAppPurchaseSO*> ListCharacterPacks();
// The first that can still be bought, else the first; none where there are no packs.
const InAppPurchaseSO* FindFeaturedCharacterPack();
