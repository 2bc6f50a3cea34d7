#include "records/cards/chests.h"

#include <algorithm>

#include "engine/content/content.h"
#include "framework/variables_validation_manager.h"
#include "records/cards/card_operations.h"
#include "records/cards/summons.h"
#include "records/liveops/quest_types.h"
#include "records/player/unlocking.h"

namespace {

const AssetClasses<ChestSO, FlyingChestSO> chestClasses;

constexpr float chestPlacesPerPercent = 1;  // a rarity below 1 % is never in a chest

RarityOdds GetChestOdds(const ChestSO& chest) {
    const ShopSectionInstance* section = chest.oddsSection ? FindShopSection(chest.oddsSection->ID) : nullptr;
    if (!section) return {};
    RarityOdds odds =
        chest.oddsSection->probabilityConfiguration->GetLevelConfigurationsOf(section->GetLevel());
    odds.resize(std::min(odds.size(), chest.allowedRarities.size()));
    for (std::size_t i = 0; i < odds.size(); ++i) odds[i].targetRarity = chest.allowedRarities[i];
    return odds;
}

}  // namespace

int ChestSO::GetNGears(float minutes) const {
    const int percent = static_cast<int>(minutes * 100 / maxTime);
    return std::max(maxGears * percent / 100, minGears);
}

Cards ChestSO::GenerateChestCards(int count, int limit) const {
    const CardModels models = summonObjects.GetModels();
    const RarityOdds odds = GetChestOdds(*this);
    Cards drawn, selected;
    for (int i = 0; i < count && !models.empty(); ++i) {
        if (std::ssize(CardOperations::Stack(selected)) < std::max(limit, 1)) {
            selected.push_back(GetRandomObjectOfType(models, DrawRarity(odds, chestPlacesPerPercent)));
            drawn.push_back(selected.back());
        } else {
            drawn.push_back(selected[GetRandomIntValue(0, static_cast<int>(selected.size()) - 1)]);
        }
    }
    return CardOperations::SortByRarity(CardOperations::Stack(drawn));
}

Cards ChestSO::GenerateBonusCards() const {
    const Cards cards = GenerateChestCards(GetNGears(maxTime), bonusCardsLimit);
    for (const auto& card : cards) {
        int& copies = card->Level->currentAmount;
        if (copies > 1) copies = static_cast<int>(static_cast<float>(copies) / bonusCardsDivisor);
    }
    return cards;
}

void ChestSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("minTime", minTime);
    fields("maxTime", maxTime);
    fields("offlineMultiplier", offlineMultiplier);
    fields("minGears", minGears);
    fields("maxGears", maxGears);
    fields("chestCardsLimit", chestCardsLimit);
    fields("bonusCooldownTime", bonusCooldownTime);
    fields("bonusCardsLimit", bonusCardsLimit);
    fields("bonusCardsDivisor", bonusCardsDivisor);
    fields("bonusGoldDivisor", bonusGoldDivisor);
    fields("summonObjects", summonObjects);
    fields("oddsSection", oddsSection);
    fields("allowedRarities", allowedRarities);
    fields("unlockableChest", unlockableChest);
}

void ChestSO::Check(const ContentComplaint& complain) const {
    if (maxTime <= 0 || minTime > maxTime) complain("maxTime must be above 0, and not below minTime");
    if (bonusCardsDivisor <= 0 || bonusGoldDivisor <= 0)
        complain("bonusCardsDivisor and bonusGoldDivisor must be above 0");
}

float ChestInstance::CalculateOfflineTime() const {
    if (!oldDate.IsKnown() || !GetModel()) return 0;
    const auto seconds = static_cast<float>(TarselDateTimeParser::DateTimeUtcNow() - oldDate);
    return std::clamp(seconds / 60, 0.0f, GetModel()->maxTime);
}

int ChestInstance::GetTimeToUnlock() const {
    if (!lastBonusDate.IsKnown()) return 0;
    const std::int64_t passed = (TarselDateTimeParser::DateTimeUtcNow() - lastBonusDate) / 60;
    const int cooldown = GetModel()->bonusCooldownTime;
    return cooldown - static_cast<int>(std::clamp<std::int64_t>(passed, 0, cooldown));
}

void FlyingChestSO::Fields(FieldList& fields) {
    fields("minTimeSeconds", minTimeSeconds);
    fields("maxTimeSeconds", maxTimeSeconds);
    fields("unlockableFlyingChest", unlockableFlyingChest);
    fields("isGoldRewardInChestMin", isGoldRewardInChestMin);
    fields("rewardInMinutes", rewardInMinutes);
    fields("goldFlyingMultiplier", goldFlyingMultiplier);
    fields("gemReward", gemReward);
    fields("goldText", goldText);
    fields("gemText", gemText);
    fields("goldChestIcon", goldChestIcon);
    fields("gemChestIcon", gemChestIcon);
    fields("maximumProbabilityQuestsList", maximumProbabilityQuestsList);
}

void FlyingChestSO::Check(const ContentComplaint& complain) const {
    if (minTimeSeconds <= 0 || maxTimeSeconds < minTimeSeconds)
        complain("minTimeSeconds must be above 0, and not above maxTimeSeconds");
}

Event<>& OnChestClaimed() {
    static Event<> event;
    return event;
}

Event<>& OnBonusChestClaimed() {
    static Event<> event;
    return event;
}

Event<>& OnFlyingChestClaimed() {
    static Event<> event;
    return event;
}
