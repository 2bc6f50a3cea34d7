#include "records/liveops/shop.h"

const AssetClasses<InAppPurchaseSO, InAppPurchaseInstanceListSO, PromoResourcesAdSO> shopClasses;

void InAppPurchaseSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("namePurchase", namePurchase);
    fields("buyLimit", buyLimit);
    fields("priceInDollars", priceInDollars);
}

void PromoResourcesAdSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("gemsAdBaseCooldown", gemsAdBaseCooldown);
    fields("pickaxesAdBaseCooldown", pickaxesAdBaseCooldown);
    fields("experienceShardsAdBaseCooldown", experienceShardsAdBaseCooldown);
    fields("energyAdBaseCooldown", energyAdBaseCooldown);
}
