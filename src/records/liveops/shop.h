#pragma once

#include "framework/date_time.h"
#include "platform/services/store.h"
#include "records/new_instances.h"
#include "records/player/resources.h"

class CharacterUnitSO;
class InAppPurchaseInstance;
class ResearchSO;
class SkillSO;
class UnlockeableSlotSO;

enum class IAPRenewalType { Daily, Weekly, Monthly, Yearly, None };
inline EnumNames NamesOf(IAPRenewalType) { return {"Daily", "Weekly", "Monthly", "Yearly", "None"}; }

// A lasting effect that an offer switches on.
enum class Entitlement { None, NoAds, YearWithoutAds, DoubleSpeed, AutoBlessings, SeasonPass };
inline EnumNames NamesOf(Entitlement) {
    return {"None", "NoAds", "YearWithoutAds", "DoubleSpeed", "AutoBlessings", "SeasonPass"};
}

inline EnumNames NamesOf(StoreProduct::Kind) { return {"Consumable", "NonConsumable", "Subscription"}; }

// An offer of the shop.
class InAppPurchaseSO : public ModelSO<InAppPurchaseInstance> {
public:
    static constexpr int unlimited = -1;

    std::string namePurchase;
    std::string idPurchase;  // the product's ID in the store; the same as `ID` unless the file sets it
    StoreProduct::Kind productType = StoreProduct::Kind::Consumable;
    float priceInDollars = 9.99f;
    int buyLimit = 2;  // purchases per period
    IAPRenewalType purchaseType = IAPRenewalType::None;
    std::string icon, description;  // only for gem packs and entitlements

    // The shop shows the offer once this lock is open and, if `daysOnOffer` is not 0, until that day of play
    // begins: 7 means the first six days.
    UnlockeableSlotSO* unlockable = nullptr;
    int daysOnOffer = 0;

    std::vector<Specification> resourcesToGive;
    int idleGoldMinutes = 0;
    int manualsOfEachRole = 0;
    int cardsToSummon = 0;
    SkillSO* skillToGive = nullptr;
    int skillCopies = 0;
    CharacterUnitSO* characterToGive = nullptr;
    Entitlement entitlement = Entitlement::None;

    // Once this research is at its last level, the offer gives `enlargedResource` in place of its usual
    // amount of that resource.
    ResearchSO* enlargingResearch = nullptr;
    Specification enlargedResource;

    bool IsFree() const { return priceInDollars == 0; }
    bool IsRestaurable() const { return characterToGive || entitlement != Entitlement::None; }

    void Fields(FieldList& fields) override;
    void Complete() override;
    void Check(const ContentComplaint& complain) const override;
};

class InAppPurchaseInstance : public Instance<InAppPurchaseSO> {
public:
    int timesBuyed = 0;  // purchases in this period
    bool isSoldOut = false;
    int totalTimesBuyed = 0;

    std::string CardTitle() const;  // "Mine Pack 1/2"
    void AddBuy();
    void CheckSoldOut();
    void Reset();  // starts a new period
};
class InAppPurchaseInstanceListSO : public InstanceListSO<InAppPurchaseInstance> {};

// The player's records of all offers, in the order of the shop.
const std::vector<std::shared_ptr<InAppPurchaseInstance>>& GetOffers();
InAppPurchaseInstance& GetOffer(const InAppPurchaseSO& model);
InAppPurchaseInstance* FindProductOffer(std::string_view idPurchase);  // null if there is none

// The gift for the first purchase.
class FirstInAppPurchaseSO : public SerializableDataAsset {
public:
    CharacterUnitSO* characterToGive = nullptr;  // from the content; the rest is saved
    bool areRequisitesCompleted = false, isClaimed = false;

    bool IsClaimable() const { return areRequisitesCompleted && !isClaimed; }
    void Fields(FieldList& fields) override;
};

class NoAdsYearlyRemainingTimeSO : public SerializableDataAsset {
public:
    DateTime noAdsYearlyRemainingTime;  // when the year without advertisements ends
};

// The videos that are offered when a resource runs out: when each can be watched again, and how often it can
// still be watched today.
class PromoResourcesAdSO : public SerializableDataAsset {
public:
    int gemsAdBaseCooldown = 0, pickaxesAdBaseCooldown = 0;  // seconds, from the content; the rest is saved
    int experienceShardsAdBaseCooldown = 0, energyAdBaseCooldown = 0;
    DateTime gemsAdDateTime, pickaxesAdDateTime, experienceAdDateTime, energyAdDateTime;
    int gemsAdTries = 0, pickaxesAdTries = 0, experienceShardsAdTries = 0, energyAdTries = 0;

    void Fields(FieldList& fields) override;
};
