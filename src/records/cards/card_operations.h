#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "records/cards/cards.h"
#include "records/stats/statistics.h"

// Operations on cards that a player gets.
struct CardOperations {
    static void MergeCards(ICard& originCard) { ++originCard.Level->currentAmount; }

    // If the list has a card of the same model, that card gets another copy. Otherwise, adds the new card.
    template <class Card>
    static void TryAddCardToList(std::vector<std::shared_ptr<Card>>& targetList,
                                 const std::shared_ptr<Card>& newCard) {
        const auto owned = std::ranges::find_if(
            targetList, [&](const auto& card) { return card->GetModel() == newCard->GetModel(); });
        if (owned != targetList.end()) return MergeCards(**owned);
        targetList.push_back(newCard);
        OnRecalculateTotalPower().Raise();
    }

    // Does nothing if the card is of another kind than the list.
    template <class Card>
    static void CheckIfCardIsFrom(std::vector<std::shared_ptr<Card>>& targetList,
                                  const std::shared_ptr<ICard>& newCard) {
        if (auto card = std::dynamic_pointer_cast<Card>(newCard)) TryAddCardToList(targetList, card);
    }

    // The lowest tier comes first. Within a tier: weapons, tags, armour, skills, companions, each by grade.
    static Cards SortByRarity(Cards cards);
    // Returns one card for each model, in the order of first appearance, with as many copies as `cards` has
    // of it.
    static Cards Stack(const Cards& cards);
};
