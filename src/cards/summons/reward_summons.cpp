#include "cards/summons/reward_summons.h"

#include <algorithm>

#include "engine/random.h"
#include "player/resources_manager.h"
#include "records/cards/summons.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "records/stats/statistics.h"

namespace {

const kinds::Kind manualsResources[] = {kinds::Kind("assault_manuals"), kinds::Kind("heavy_manuals"),
                                        kinds::Kind("scout_manuals"), kinds::Kind("medic_manuals")};

}  // namespace

Cards DrawRandomCards(int summonQuantity, const std::vector<ShopSectionSO*>& permittedShopSections) {
    // A section that is listed twice is drawn twice as often.
    std::vector<const ShopSectionInstance*> eligible;
    for (const auto& section : GetShopSections()) {
        const auto times = permittedShopSections.empty()
                               ? 1
                               : std::ranges::count(permittedShopSections, section->GetModel());
        eligible.insert(eligible.end(), times, section.get());
    }
    Cards cards;
    for (int i = 0; i < summonQuantity && !eligible.empty(); ++i) {
        const Cards drawn =
            eligible[RandomInt(0, static_cast<int>(eligible.size()))]->GenerateTargetSummonCards(1);
        cards.insert(cards.end(), drawn.begin(), drawn.end());
    }
    return cards;
}

void SummonRandomCards(int summonQuantity, const std::vector<ShopSectionSO*>& permittedShopSections) {
    const Cards cards = DrawRandomCards(summonQuantity, permittedShopSections);
    if (cards.empty()) return;
    GetPlayerData()->AddCard(cards);
    OnRecalculateTotalPower().Raise();
    ShowSimpleClaim(cards);
}

std::vector<ShopSectionSO*> ListStandardSections() {
    std::vector<ShopSectionSO*> standard = AllAssets<ShopSectionSO>();
    std::erase_if(standard, [](const ShopSectionSO* section) { return section->SellsTags(); });
    return standard;
}

void SummonStandardRandomCards(int summonQuantity) {
    SummonRandomCards(summonQuantity, ListStandardSections());
}

std::vector<ResourceAmount> SummonRandomPromotionCurrency(int quantity) {
    std::vector<ResourceAmount> manuals;
    for (const kinds::Kind& kind : manualsResources) manuals.emplace_back(kind.Get(), 0);
    for (int i = 0; i < quantity; ++i)
        ++manuals[RandomInt(0, static_cast<int>(manuals.size()))].amountInteger;
    for (const ResourceAmount& amount : manuals) AddResource(amount);
    return manuals;
}
