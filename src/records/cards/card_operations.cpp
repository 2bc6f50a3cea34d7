#include "records/cards/card_operations.h"

#include <tuple>

#include "records/player/player.h"

namespace {

auto PlaceByType(const std::shared_ptr<ICard>& card) {
    const int gearType = card->GearTypeValue();
    return std::tuple(card->Kind(), gearType == armourTypeValue, gearType, card->Grade(), card->CardName());
}

std::shared_ptr<ICard> FindCard(const Cards& cards, const ICardModel* model) {
    const auto found = std::ranges::find(cards, model, &ICard::Model);
    return found == cards.end() ? nullptr : *found;
}

}  // namespace

Cards CardOperations::SortByType(Cards cards) {
    std::ranges::sort(cards, {}, PlaceByType);
    return cards;
}

Cards CardOperations::SortByRarity(Cards cards) {
    std::ranges::sort(cards, {},
                      [](const auto& card) { return std::tuple(card->Tier(), PlaceByType(card)); });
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

Cards GetPlayerCards(CardKind kind) {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    Cards cards;
    if (!player) return cards;
    if (kind == CardKind::Gear) cards = AsCards(player->gearPlayerConfiguration.instances);
    if (kind == CardKind::Skill) cards = AsCards(player->skillPlayerConfiguration.instances);
    if (kind == CardKind::Companion) cards = AsCards(player->companionPlayerConfiguration.instances);
    std::erase_if(cards, [](const auto& card) { return !card->CardRarity(); });
    return cards;
}

std::shared_ptr<ICard> FindPlayerCard(const ICardModel* model) {
    return FindCard(GetPlayerCards(model->GetCardFacts().kind), model);
}
