#include "cards/summons/open_shop_action.h"

#include "player/feature_lock.h"
#include "records/cards/summons.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"

bool IsSummonUnlocked(const ICard& card) {
    const ShopSectionInstance* section = FindShopSection(*card.Model());
    return section && section->isUnlocked;
}

void GoToShop(const ICard& card) {
    const ShopSectionInstance* section = FindShopSection(*card.Model());
    if (!section) return;
    const FeatureLock lock = {section->GetModel()->unlockeableSlot, "ShopTab"};
    if (!section->isUnlocked || lock.IsSwitchedOff()) return ShowNotice(lock.Explain());
    OpenScreen("Shop", "Summon/" + section->GetModel()->ID);
}
