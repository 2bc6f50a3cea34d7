#include "records/cards/card_operations.h"

#include <tuple>

Cards CardOperations::SortByRarity(Cards cards) {
    std::ranges::sort(cards, {}, [](const std::shared_ptr<ICard>& card) {
        const int gearType = card->GearTypeValue();
        return std::tuple(card->Tier(), card->Kind(), gearType == armourTypeValue, gearType, card->Grade(),
                          card->CardName());
    });
    return cards;
}

Cards CardOperations::Stack(const Cards& cards) {
    Cards stacks;
    for (const auto& card : cards) {
        auto stack = FindCard(stacks, card->Model());
        if (!stack) stack = stacks.emplace_back(card->Model()->GetNewCard());
        MergeCards(*stack);
    }
    return stacks;
}
