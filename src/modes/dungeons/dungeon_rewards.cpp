#include "modes/dungeons/dungeon_rewards.h"

#include <algorithm>
#include <optional>

#include "framework/variables_validation_manager.h"
#include "modes/owed_prizes.h"
#include "records/cards/summons.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "startup/server/client_server_connection.h"
#include "stats/owned_effects_manager.h"

namespace {

using Failure = ClientServerConnection::Failure;

constexpr OwedPrizes owedRuns("ZombieKingCardsOwed");
constexpr int oddsAttempts = 3;
constexpr float secondsBetweenAttempts = 0.5f;
constexpr int mostCards = 5000;  // even if the server says more

// Returns the rarity for a draw of 0 to 99, or nothing if the percentages do not add up that far.
std::string_view NameRarity(const ZombieKingSummonData& odds, int draw) {
    const std::pair<std::string_view, float> shares[] = {{"Common", odds.CommonPercentage},
                                                         {"Uncommon", odds.UncommonPercentage},
                                                         {"Rare", odds.RarePercentage},
                                                         {"Epic", odds.EpicPercentage}};
    for (const auto& [name, percent] : shares) {
        draw -= static_cast<int>(std::clamp(percent, 0.0f, 100.0f));
        if (draw < 0) return name;
    }
    return {};
}

// Returns the cards of the rarity with this name or, if there are none, those of the lowest rarity.
CardModels ChooseByRarity(const CardModels& models, std::string_view name) {
    const RaritySO* wanted =
        std::ranges::min(models, {}, [&](const ICardModel* model) {
            return std::pair(model->rarity->nameRarity != name, model->rarity->tierRarity);
        })->rarity;
    return GetCandidates(models, wanted);
}

// If the server does not answer for a run, that run stays owed, and the others are still paid.
Routine FetchAndPay(const ZombieKingDungeonSO& dungeon, std::vector<int> rounds, Failure failure,
                    std::function<void(const Cards&)> paid) {
    Cards all;
    for (const int round : rounds) {
        std::optional<ZombieKingSummonData> summonData;
        const int attempts = failure == Failure::Reported ? oddsAttempts : 1;
        for (int attempt = 0; attempt < attempts && !summonData; ++attempt) {
            if (attempt > 0) co_await RealSeconds(secondsBetweenAttempts);
            co_await ClientServerConnection::GetZombieKingSummonData(
                std::to_string(round), [&summonData](const ZombieKingSummonData& data) { summonData = data; },
                failure);
        }
        if (!summonData) continue;

        const Cards cards = DrawKingsCards(dungeon, *summonData);
        GetPlayerData()->AddCard(cards);
        OnRecalculateTotalPower().Raise();
        owedRuns.Settle(round);
        all.insert(all.end(), cards.begin(), cards.end());
    }
    if (!all.empty()) paid(all);
}

}  // namespace

ResourceAmount GetLevelReward(const LevelDungeonSO& dungeon, int level) {
    if (const auto* rush = dynamic_cast<const BossRushDungeonSO*>(&dungeon))
        return {dungeon.rewardCurrencySO, static_cast<int>(rush->bossGemAmounts[level].value)};
    const IdleNumber gold = static_cast<const GoldRushDungeonSO&>(dungeon).bossGoldAmounts[level];
    return {dungeon.rewardCurrencySO,
            Singleton<OwnedEffectsManager>::get()->CalculateTotalGoldEarningOwnedAndEquippedEffect(gold)};
}

Cards DrawKingsCards(const ZombieKingDungeonSO& dungeon, const ZombieKingSummonData& summonData) {
    CardModels allowed;
    for (const ShopSectionSO* section : dungeon.permitedShopSections) {
        for (ICardModel* model : section->summonObjects.GetModels()) {
            if (std::ranges::count(dungeon.allowedRarities, model->rarity)) allowed.push_back(model);
        }
    }
    Cards cards;
    for (int i = 0; i < std::min(summonData.CardsToSummonPerLevel, mostCards) && !allowed.empty(); ++i) {
        const CardModels candidates =
            ChooseByRarity(allowed, NameRarity(summonData, GetRandomIntValue(0, 99)));
        cards.push_back(
            candidates[GetRandomIntValue(0, static_cast<int>(candidates.size()) - 1)]->GetNewCard());
    }
    return cards;
}

void OweKingsCards(int round) { owedRuns.Add(round); }

Routine PayKingsCards(const ZombieKingDungeonSO& dungeon, int round, std::function<void(const Cards&)> paid) {
    return FetchAndPay(dungeon, {round}, Failure::Reported, std::move(paid));
}

Routine CatchUpOnKingsCards(const ZombieKingDungeonSO& dungeon, std::function<void(const Cards&)> paid) {
    return FetchAndPay(dungeon, owedRuns.List(), Failure::Silent, std::move(paid));
}
