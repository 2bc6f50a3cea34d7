#include "rewards/reward.h"

#include <fmt/format.h>

#include <cmath>

#include "cards/chests/chest_earnings.h"
#include "cards/summons/reward_summons.h"
#include "characters/player_character_gear_manager.h"
#include "framework/saturating.h"
#include "player/resources_manager.h"
#include "records/player/player_cards.h"
#include "records/player/resource_kinds.h"
#include "records/stats/statistics.h"
#include "widgets/show_claim_reward_panel_action.h"

// Every kind has two functions: `Pay` gives it to the player, and `Draw` returns its picture and number.
namespace {

using Paid = std::optional<ResourceAmount>;

Paid Pay(const ResourceAmount& amount) {
    AddResource(amount);
    return amount;
}
RewardFace Draw(const ResourceAmount& amount, const std::string& times) {
    const ResourceConfigurationSO& kind = *amount.GetModel();
    return {kind.resourceIcon, times + amount.ToString(), kind.resourceName};
}

Paid Pay(const HoursOfGold& gold) {
    return Pay(ResourceAmount(kinds::gold, CalculateEarnings(std::trunc(gold.hours * 60))));
}
RewardFace Draw(const HoursOfGold& gold, const std::string&) {
    const float roundedHours = std::round(gold.hours * 100) / 100;
    return {"offers/idle_gold", fmt::format("{}h", roundedHours), kinds::gold->resourceName};
}

Paid Pay(const RandomCards& cards) {
    cards.sections.empty() ? SummonStandardRandomCards(cards.count)
                           : SummonRandomCards(cards.count, cards.sections);
    return {};
}
RewardFace Draw(const RandomCards& cards, const std::string& times) {
    return {.icon = cards.picture,
            .amount = times + std::to_string(cards.count),
            .name = "Cards",
            .isSurprise = true};
}

Paid Pay(const CardCopies& copies) {
    const std::shared_ptr<ICard> owned = FindPlayerCard(copies.card);
    if (!owned) return {};
    owned->Level->currentAmount = AddSaturating(owned->Level->currentAmount, copies.count);
    OnCardsAdded().Raise();
    OnCardsChanged().Raise();
    OnRecalculateTotalPower().Raise();
    return {};
}
RewardFace Draw(const CardCopies& copies, const std::string& times) {
    const ICardModel::Facts card = copies.card->GetCardFacts();
    return {std::string(card.sprite), times + std::to_string(copies.count), std::string(card.name)};
}

Paid Pay(const Manuals& manuals) {
    const std::vector<ResourceAmount> paid = SummonRandomPromotionCurrency(manuals.count);
    ShowRewardsObtained({paid.begin(), paid.end()});
    return {};
}
RewardFace Draw(const Manuals& manuals, const std::string& times) {
    return {.icon = manuals.picture,
            .amount = times + std::to_string(manuals.count),
            .name = "Manuals",
            .isSurprise = true};
}

Paid Pay(const NewHero& reward) {
    GetNewCharacter(reward.hero);
    return {};
}
RewardFace Draw(const NewHero& reward, const std::string&) {
    return {.name = reward.hero->nameCharacter, .hero = reward.hero};
}

}  // namespace

std::optional<ResourceAmount> Give(const Reward& reward) {
    return std::visit([](const auto& kind) -> Paid { return Pay(kind); }, reward);
}

RewardFace Describe(const Reward& reward, const std::string& times) {
    return std::visit([&](const auto& kind) -> RewardFace { return Draw(kind, times); }, reward);
}
