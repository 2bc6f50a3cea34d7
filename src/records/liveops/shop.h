#pragma once

#include "framework/date_time.h"
#include "records/new_instances.h"

class InAppPurchaseInstance;

// An offer that costs money.
class InAppPurchaseSO : public ModelSO<InAppPurchaseInstance> {
public:
    std::string namePurchase;
    int buyLimit = 2;  // a period; -1 is without end
    float priceInDollars = 9.99f;

    void Fields(FieldList& fields) override;
};
class InAppPurchaseInstance : public Instance<InAppPurchaseSO> {
public:
    int timesBuyed = 0;  // in this period
    bool isSoldOut = false;
    int totalTimesBuyed = 0;
};
class InAppPurchaseInstanceListSO : public InstanceListSO<InAppPurchaseInstance> {};

// The present for the first purchase.
class FirstInAppPurchaseSO : public SerializableDataAsset {
public:
    bool areRequisitesCompleted = false, isClaimed = false;
};

class NoAdsYearlyRemainingTimeSO : public SerializableDataAsset {
public:
    DateTime noAdsYearlyRemainingTime;  // when the year without advertisements ends
};

// The videos that are offered when something runs out: when each may be watched again, and how often today.
class PromoResourcesAdSO : public SerializableDataAsset {
public:
    int gemsAdBaseCooldown = 0, pickaxesAdBaseCooldown = 0;  // seconds; content, the rest is saved
    int experienceShardsAdBaseCooldown = 0, energyAdBaseCooldown = 0;
    DateTime gemsAdDateTime, pickaxesAdDateTime, experienceAdDateTime, energyAdDateTime;
    int gemsAdTries = 0, pickaxesAdTries = 0, experienceShardsAdTries = 0, energyAdTries = 0;

    void Fields(FieldList& fields) override;
};
