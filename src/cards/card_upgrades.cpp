#include "cards/card_upgrades.h"

#include <algorithm>

#include "records/player/player_cards.h"
#include "records/stats/statistics.h"
#include "startup/saving/persistency_manager.h"

namespace {

// Returns the next grade of the card's tier, the first of the next tier, or null if the card cannot fuse.
std::shared_ptr<ICard> FindFuseTarget(const ICard& card) {
    if (!card.CardRarity() || card.CardRarity()->isFuseForbidden) return nullptr;
    const Cards owned = GetPlayerCards(card.Kind());
    const auto find = [&](int tier, int grade) {
        const auto found = std::ranges::find_if(owned, [&](const auto& other) {
            return other->GearTypeValue() == card.GearTypeValue() && other->Tier() == tier &&
                   other->Grade() == grade;
        });
        return found == owned.end() ? nullptr : *found;
    };
    if (auto next = find(card.Tier(), card.Grade() + 1)) return next;
    const auto first = find(card.Tier() + 1, 1);
    return first && !first->CardRarity()->isFuseForbidden ? first : nullptr;
}

void TellOfUpgrade() {
    OnRecalculateTotalPower().Raise();
    OnCardsChanged().Raise();
    ForceSaveAll();
}

}  // namespace

Fuses FuseCards(const Cards& cards) {
    Fuses fuses;
    for (const auto& card : cards) {
        LevelAttributeInstance& level = *card->Level;
        if (!level.IsMaxLevel()) continue;
        const int price = std::max(level.GetModel()->fuseAmount, 1);
        const int steps = level.currentAmount / price;
        const auto target = steps > 0 ? FindFuseTarget(*card) : nullptr;
        if (!target) continue;
        level.currentAmount -= steps * price;
        target->Level->currentAmount += steps;
        fuses.cardsToFuse.push_back(card);
        fuses.cardsFused.push_back({target, steps});
    }
    return fuses;
}

std::pair<Fuses, Upgrades> UpgradeAllCards(const Cards& family) {
    if (family.empty()) return {};
    // Fuse first: a card that reaches its last level only now keeps its spare copies until the next time.
    const Fuses fuses = FuseCards(family);

    Upgrades upgrades = {.affix = GetEffectAffix(*family.front()), .before = SumOwnedEffect(family)};
    for (const auto& card : family) {
        const int previousLevel = card->Level->currentLevel;
        card->UpgradeCard();
        const int nextLevel = card->Level->currentLevel;
        if (nextLevel > previousLevel) upgrades.steps.push_back({card, previousLevel, nextLevel});
    }
    upgrades.after = SumOwnedEffect(family);
    TellOfUpgrade();
    return {fuses, upgrades};
}

void UpgradeOneCard(const std::shared_ptr<ICard>& card) {
    card->UpgradeCard();
    FuseCards({card});
    TellOfUpgrade();
}

int GetCopiesNeeded(const ICard& card) {
    const LevelAttributeInstance& level = *card.Level;
    if (!level.IsMaxLevel()) return level.targetAmount;
    return FindFuseTarget(card) ? std::max(level.GetModel()->fuseAmount, 1) : 0;
}

bool CanUpgrade(const ICard& card) {
    const int needed = GetCopiesNeeded(card);
    return needed > 0 && card.Level->currentAmount >= needed;
}

bool IsAnyUpgradeable(const Cards& cards) {
    return std::ranges::any_of(cards, [](const auto& card) { return CanUpgrade(*card); });
}

std::string GetEffectAffix(const ICard& card) {
    return card.Kind() == CardKind::Gear && card.GearTypeValue() == armourTypeValue ? "HP" : "ATK";
}

IdleNumber SumOwnedEffect(const Cards& cards) {
    IdleNumber sum;
    for (const auto& card : cards) {
        if (!card->IsLocked()) sum = sum + card->GetOwnedEffectAmount();
    }
    return sum;
}
