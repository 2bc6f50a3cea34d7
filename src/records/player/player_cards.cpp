#include "records/player/player_cards.h"

#include "records/player/player.h"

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
