#pragma once

#include "engine/objects/object.h"
#include "records/cards/summons.h"

// For quests that count summoned cards: calls `count(section, cards)` behind every summon. One for a video
// counts as many as the first such summon brings, however large it has grown.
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
