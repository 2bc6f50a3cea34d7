#pragma once

#include "engine/objects/object.h"
#include "records/cards/summons.h"

// For quests that count summoned cards: calls `count(section, cards)` after every summon in the shop. A
// summon for a video always counts as many cards as the first one gave, even though later ones give more.
inline void ListenToSummons(Component& owner, const std::function<void(const ShopSectionSO&, int)>& count) {
    const auto listen = [&](Event<ShopSectionInstance&>& event, int ShopSectionSO::* cards) {
        event.Add(owner, [count, cards](ShopSectionInstance& section) {
            count(*section.GetModel(), section.GetModel()->*cards);
        });
    };
    listen(OnSummonLittle(), &ShopSectionSO::littleSummonTarget);
    listen(OnSummonBig(), &ShopSectionSO::bigSummonTarget);
    listen(OnSummonAd(), &ShopSectionSO::adSummonTarget);
}
