#include "records/liveops/shop.h"

const AssetClasses<InAppPurchaseSO, InAppPurchaseInstanceListSO> shopClasses;

void InAppPurchaseSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("namePurchase", namePurchase);
    fields("buyLimit", buyLimit);
    fields("priceInDollars", priceInDollars);
}
