#pragma once

#include "engine/content/named_asset.h"
#include "records/liveops/shop.h"

// Functions that read offers, and never change anything.

namespace offers {

using Offer = NamedAsset<InAppPurchaseSO>;

inline const Offer dailyGems("daily_gems");
inline const Offer weeklyMine("weekly_mine");
inline const Offer noAds("no_ads");
inline const Offer yearlyNoAds("yearly_no_ads");
inline const Offer permanentSpeedx2("permanent_speed");
inline const Offer seasonPass("season_pass");

}  // namespace offers

// Returns the offer's resources, including the bonus from research.
std::vector<ResourceAmount> ListResources(const InAppPurchaseSO& offer);
// Returns the store's price, or the price in dollars until the store has sent it, or "FREE".
std::string GetLocalizedPrice(const InAppPurchaseSO& offer);

bool HasCharacter(const CharacterUnitSO* model);
bool IsOnOffer(const InAppPurchaseSO& offer);  // false while it is locked, and once its days are over
bool IsSoldOut(const InAppPurchaseSO& offer);  // also true if the player already has its hero

std::vector<const InAppPurchaseSO*> ListCharacterPacks();
// Returns the first pack that can still be bought, otherwise the first of all; null if there are none.
const InAppPurchaseSO* FindFeaturedCharacterPack();
