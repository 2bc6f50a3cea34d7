#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "records/cards/cards.h"
#include "records/stats/statistics.h"

// What happens to cards that somebody gets.
struct CardOperations {
    static void MergeCards(ICard& originCard) { ++originCard.Level->currentAmount; }

    // A card whose model is listed already becomes one more copy of the listed one.
    template <class Card>
    static void TryAddCardToList(std::vector<std::shared_ptr<Card>>& targetList,
                                 const std::shared_ptr<Card>& newCard) {
        const auto owned = std::ranges::find_if(
            targetList, [&](const auto& card) { return card->GetModel() == newCard->GetModel(); });
        if (owned != targetList.end()) return MergeCards(**owned);
        targetList.push_back(newCard);
        OnRecalculateTotalPower().Raise();
    }

    // Does nothing with a card of another kind than the list's.
    template <class Card>
    static void CheckIfCardIsFrom(std::vector<std::shared_ptr<Card>>& targetList,
                                  const std::shared_ptr<ICard>& newCard) {
        if (auto card = std::dynamic_pointer_cast<Card>(newCard)) TryAddCardToList(targetList, card);
    }

    // The lowest tier first. Within one: weapons, tags, armour, skills, companions; each by grade.
    static Cards SortByRarity(Cards cards);
    // One card for each model, in the order of first appearance, with as many copies as `cards` has of it.
    static Cards Stack(const Cards& cards);
};
