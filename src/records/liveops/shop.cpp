#include "records/liveops/shop.h"

#include <fmt/format.h>

#include <algorithm>

#include "records/characters/characters.h"
#include "records/player/unlocking.h"
#include "records/shared.h"
#include "records/skills/skills.h"
#include "records/upgrades/research.h"

const AssetClasses<InAppPurchaseSO, InAppPurchaseInstanceListSO, FirstInAppPurchaseSO, PromoResourcesAdSO>
    shopClasses;

void InAppPurchaseSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("namePurchase", namePurchase);
    fields("idPurchase", idPurchase);
    fields("productType", productType);
    fields("priceInDollars", priceInDollars);
    fields.Signed("buyLimit", buyLimit);
    fields("purchaseType", purchaseType);
    fields("icon", icon);
    fields("description", description);
    fields.Optional("unlockable", unlockable);
    fields("daysOnOffer", daysOnOffer);
    fields("resourcesToGive", resourcesToGive);
    fields("idleGoldMinutes", idleGoldMinutes);
    fields("manualsOfEachRole", manualsOfEachRole);
    fields("cardsToSummon", cardsToSummon);
    fields.Optional("skillToGive", skillToGive);
    fields("skillCopies", skillCopies);
    fields.Optional("characterToGive", characterToGive);
    fields("entitlement", entitlement);
    fields.Optional("enlargingResearch", enlargingResearch);
    fields.Optional("enlargedResource", enlargedResource);
}

void InAppPurchaseSO::Complete() {
    if (idPurchase.empty()) idPurchase = ID;
}

void InAppPurchaseSO::Check(const ContentComplaint& complain) const {
    if (priceInDollars < 0) complain("priceInDollars is below 0");
    if (buyLimit < 1 && buyLimit != unlimited) complain("buyLimit must be above 0, or -1 for none");
    if (IsFree() && buyLimit == unlimited) complain("what is free needs a buyLimit");
    if (resourcesToGive.empty() && idleGoldMinutes + manualsOfEachRole + cardsToSummon + skillCopies == 0 &&
        !IsRestaurable())
        complain("gives nothing: needs resourcesToGive or another good");
    if ((skillToGive != nullptr) != (skillCopies > 0)) complain("skillToGive and skillCopies go together");
    if (IsRestaurable() && productType == StoreProduct::Kind::Consumable)
        complain("productType: a store restores no Consumable");
    if (productType == StoreProduct::Kind::NonConsumable &&
        (buyLimit != 1 || purchaseType != IAPRenewalType::None || entitlement == Entitlement::SeasonPass))
        complain("productType: a store sells a NonConsumable once for ever");
    if (std::ranges::count(AllAssets<InAppPurchaseSO>(), idPurchase, &InAppPurchaseSO::idPurchase) > 1)
        complain("another offer has the same idPurchase");
}

std::string InAppPurchaseInstance::CardTitle() const {
    return fmt::format("{} <color=white>{}/{}", GetModel()->namePurchase, timesBuyed, GetModel()->buyLimit);
}

void InAppPurchaseInstance::AddBuy() {
    ++timesBuyed;
    ++totalTimesBuyed;
    CheckSoldOut();
}

void InAppPurchaseInstance::CheckSoldOut() {
    isSoldOut = GetModel()->buyLimit != InAppPurchaseSO::unlimited && timesBuyed >= GetModel()->buyLimit;
}

void InAppPurchaseInstance::Reset() {
    timesBuyed = 0;
    isSoldOut = false;
}

const std::vector<std::shared_ptr<InAppPurchaseInstance>>& GetOffers() {
    return Shared<InAppPurchaseInstanceListSO>().GetItems();
}

InAppPurchaseInstance& GetOffer(const InAppPurchaseSO& model) { return *FindProductOffer(model.idPurchase); }

InAppPurchaseInstance* FindProductOffer(std::string_view idPurchase) {
    for (const auto& offer : GetOffers()) {
        if (offer->GetModel()->idPurchase == idPurchase) return offer.get();
    }
    return nullptr;
}

void FirstInAppPurchaseSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("characterToGive", characterToGive);
}

void PromoResourcesAdSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("gemsAdBaseCooldown", gemsAdBaseCooldown);
    fields("pickaxesAdBaseCooldown", pickaxesAdBaseCooldown);
    fields("experienceShardsAdBaseCooldown", experienceShardsAdBaseCooldown);
    fields("energyAdBaseCooldown", energyAdBaseCooldown);
}
