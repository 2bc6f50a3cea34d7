#include "liveops/shop/offers.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/services/store.h"
#include "player/feature_lock.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/player/player_tracking.h"
#include "records/shared.h"
#include "records/upgrades/research.h"

namespace {

bool IsResearched(const ResearchSO* model) {
    return std::ranges::any_of(GetPlayerData()->researchInstances, [model](const auto& research) {
        return research->GetModel() == model && research->IsAtLastLevel();
    });
}

}  // namespace

bool HasCharacter(const CharacterUnitSO* model) {
    return std::ranges::any_of(GetPlayerData()->charactersList, [model](const auto& character) {
        return character->GetModel() == model && character->IsUnlocked;
    });
}

std::vector<ResourceAmount> ListResources(const InAppPurchaseSO& offer) {
    std::vector<ResourceAmount> resources;
    for (const Specification& line : offer.resourcesToGive) {
        const bool isEnlarged = line.specificationResource == offer.enlargedResource.specificationResource &&
                                IsResearched(offer.enlargingResearch);
        resources.emplace_back(isEnlarged ? offer.enlargedResource : line);
    }
    return resources;
}

std::string GetLocalizedPrice(const InAppPurchaseSO& offer) {
    if (offer.IsFree()) return "FREE";
    const std::string price = GetStorePrice(offer.idPurchase);
    return price.empty() ? fmt::format("${:.2f}", offer.priceInDollars) : price;
}

bool IsOnOffer(const InAppPurchaseSO& offer) {
    const bool isOver =
        offer.daysOnOffer > 0 && Shared<PlayerTrackingDataInstance>().totalDaysEntered >= offer.daysOnOffer;
    return !isOver && FeatureLock{offer.unlockable, offer.characterToGive ? "CharacterPack" : ""}.IsOpen();
}

bool IsSoldOut(const InAppPurchaseSO& offer) {
    return GetOffer(offer).isSoldOut || HasCharacter(offer.characterToGive);
}

std::vector<const InAppPurchaseSO*> ListCharacterPacks() {
    std::vector<const InAppPurchaseSO*> packs;
    for (const auto& offer : GetOffers()) {
        if (offer->GetModel()->characterToGive) packs.push_back(offer->GetModel());
    }
    return packs;
}

const InAppPurchaseSO* FindFeaturedCharacterPack() {
    const std::vector<const InAppPurchaseSO*> packs = ListCharacterPacks();
    for (const InAppPurchaseSO* pack : packs) {
        if (!IsSoldOut(*pack)) return pack;
    }
    return packs.empty() ? nullptr : packs.front();
}
