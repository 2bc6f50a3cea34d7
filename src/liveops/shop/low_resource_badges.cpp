#include "liveops/shop/low_resource_badges.h"

#include "ads/promo_resources_ad_cooldown_manager.h"
#include "engine/content/named_asset.h"
#include "engine/objects/create_manager.h"
#include "player/resources_manager.h"
#include "records/cards/summons.h"
#include "records/player/resource_kinds.h"
#include "upgrades/mastery/mastery_tree_manager.h"
#include "upgrades/research/research_manager.h"
#include "widgets/badges.h"
#include "widgets/lock_cover.h"

namespace {

const NamedAsset<ShopSectionSO> summons("gear");  // those of skills and companions cost the same
const NamedAsset<MasteryTreeSO> mastery("Mastery");

struct Shortage {
    const char* badge;
    const kinds::Kind& kind;
    int (*needed)();
};
const Shortage shortages[] = {
    {"Gems video/Big summon", kinds::gems, [] { return summons->bigSummonCost.specificationNumberInteger; }},
    {"Gems video/Little summon", kinds::gems,
     [] { return summons->littleSummonCost.specificationNumberInteger; }},
    {"Gems video/Mastery", kinds::gems, [] { return mastery->resetPerksCost; }},
    {"Gems video/Research", kinds::gems, ResearchManager::GetPriceGemsToSkip},
};

// Keeps checking the records, so no feature has to report the end of a cooldown or the start of research.
class CheckPromoNotEnoughResourcesForNotificationsAction : public Component {
public:
    void Start() override { StartRoutine(Watch()); }

private:
    static void ResourcesCheck() {
        for (const auto& [badge, kind, needed] : shortages)
            SetBadge(badge, IsResourceAdAvailable(kind) && GetOwned(kind).amountInteger < needed());
    }

    Routine Watch() {
        for (;;) {
            ResourcesCheck();
            co_await Seconds(lockCheckSeconds);
        }
    }
};

}  // namespace

void BuildLowResourceBadges() {
    CreateManager<CheckPromoNotEnoughResourcesForNotificationsAction>("Low resources");
}
