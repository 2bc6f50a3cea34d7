#include "modes/mine/tile_rewards.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/random.h"
#include "player/resources_manager.h"
#include "records/cards/summons.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "stats/owned_effects_manager.h"

namespace {

constexpr int piecesOfAHeap = 20;

const NamedAsset<RaritySO> commonRarity("common");

IdleNumber GetOreBonus() {
    return Singleton<OwnedEffectsManager>::get()->CalculateAdditionalOreObtainOwnedEffect();
}

TileLoot Give(const ResourceAmount& amount, int pieces) {
    AddResource(amount);
    return {amount.GetModel(), amount.GetModel()->resourceIcon, amount.ToString(), pieces};
}

TileLoot GivePieces(ResourceConfigurationSO* kind, int count) { return Give({kind, count}, count); }

// The ore bonus counts only in whole steps of 100 %.
TileLoot GiveOre(int plain) {
    return Give({kinds::ore, Big(plain * (1 + std::trunc(GetOreBonus().ToDouble() / 100)))}, piecesOfAHeap);
}

TileLoot GiveCube() {
    const float ore = GetOreBonus().value * 1000 + 1000;
    TileLoot loot = Give({kinds::ore, Big(ore)}, piecesOfAHeap);
    loot.amount = fmt::format("{:.0f}", ore);
    return loot;
}

std::vector<TileLoot> GiveChest() {
    std::vector<TileLoot> loot = {Give({kinds::ore, RandomInt(75, 301)}, piecesOfAHeap),
                                  GivePieces(kinds::pickaxes, RandomInt(1, 11))};
    for (TileLoot& part : loot) part.amount.clear();
    return loot;
}

std::vector<TileLoot> HandleChestReward() {
    const CardModels models = GetMine().GetModel()->shopSection->summonObjects.GetModels();
    const std::shared_ptr<ICard> card = GetRandomObjectOfType(models, commonRarity);
    if (!card) return {};
    GetPlayerData()->AddCard(card);
    return {{nullptr, card->CardSprite(), "1"}};
}

}  // namespace

std::vector<TileLoot> GiveRewardToPlayer(const MineTileSO& tile) {
    const auto isOneOf = [&tile](std::string_view letters) {
        return letters.find(tile.Letter()) != letters.npos;
    };
    if (isOneOf("BZ")) return {GiveOre(30)};
    if (isOneOf("VY")) return {GiveOre(100)};
    if (isOneOf("GA")) return {GiveOre(300)};
    if (isOneOf("U")) return {GiveCube()};
    if (isOneOf("JW")) return {Give({kinds::gems, RandomInt(50, 201)}, piecesOfAHeap)};
    if (isOneOf("H")) return GiveChest();
    if (isOneOf("P")) return {GivePieces(kinds::pickaxes, RandomInt(1, 4))};
    if (isOneOf("O")) return {GivePieces(kinds::bombs, 1)};
    if (isOneOf("I")) return {GivePieces(kinds::drills, 1)};
    if (isOneOf("XQ")) return {GivePieces(kinds::shards, 1)};
    if (isOneOf("C")) return HandleChestReward();
    return {};
}
