#include "records/liveops/season_pass.h"

#include "framework/date_time.h"
#include "framework/saturating.h"
#include "records/characters/characters.h"
#include "records/shared.h"

const AssetClasses<SeasonPassQuestTypeSO, SeasonPassQuestSO, SeasonPassRewardSO, SeasonPassLoopableRewardSO,
                   SeasonPassSO, SeasonPassInstanceListSO>
    seasonPassClasses;

// --- Quests ---

EnumNames NamesOf(SeasonPassQuestType) {
    return {"None",
            "Premium_Weekly_Login",
            "Premium_Idle_Rewards",
            "Clear_Gold_Rush",
            "Try_Zombie_King",
            "Destroy_Mine_Tiles",
            "Clear_Stages",
            "Summon_Skills",
            "DefeatEnemies"};
}

void SeasonPassQuestTypeSO::Fields(FieldList& fields) {
    fields("questDescription", questDescription);
    fields("questType", questType);
}

std::string SeasonPassQuestSO::QuestDescription() const {
    constexpr std::string_view gap = "{0}";
    std::string text = questTypeSO->questDescription;
    if (const std::size_t place = text.find(gap); place != std::string::npos)
        text.replace(place, gap.size(), std::to_string(targetAmount));
    return text;
}

void SeasonPassQuestSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("questTypeSO", questTypeSO);
    fields("targetAmount", targetAmount);
    fields("isPremium", isPremium);
    fields("rewards", rewards);
}

void SeasonPassQuestSO::Check(const ContentComplaint& complain) const {
    if (targetAmount < 1) complain("targetAmount must be above 0");
    if (rewards.empty()) complain("rewards is empty");
}

void SeasonPassQuestInstance::SetCurrentAmount(int amount) {
    currentAmount = amount;
    if (amount >= GetModel()->targetAmount) isCompleted = true;
}

void SeasonPassQuestInstance::Reset() {
    currentAmount = 0;
    isCompleted = isClaimed = false;
}

// --- Rewards ---

void SeasonPassRewardSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("rewardType", rewardType);
    fields("rewardSprite", rewardSprite);
    fields("summonQuantity", summonQuantity);
    fields.Optional("character", character);
    fields("reward", reward);
}

void SeasonPassRewardSO::Check(const ContentComplaint& complain) const {
    if (rewardType == RewardType::SummonBox && summonQuantity < 1) complain("summonQuantity must be above 0");
    if (rewardType == RewardType::Character && !character) complain("needs a character");
    if (rewardType == RewardType::Currency && reward.empty()) complain("reward is empty");
}

void SeasonPassLoopableRewardSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("summonQuantity", summonQuantity);
    fields("targetCurrency", targetCurrency);
    fields("maxRewards", maxRewards);
}

void SeasonPassLoopableRewardSO::Check(const ContentComplaint& complain) const {
    if (targetCurrency < 1) complain("targetCurrency must be above 0");
}

void SeasonPassLoopableRewardInstance::SumCurrency(int value) {
    totalCurrencyStored = AddSaturating(totalCurrencyStored, value);
    UpdateFlags();
}

void SeasonPassLoopableRewardInstance::ProcessReward() {
    ++totalRewardsGiven;
    totalCurrencyStored -= GetModel()->targetCurrency;
    UpdateFlags();
}

void SeasonPassLoopableRewardInstance::UpdateFlags() {
    isClaimed = totalRewardsGiven >= GetModel()->maxRewards;
    isCompleted = isClaimed || totalCurrencyStored >= GetModel()->targetCurrency;
}

void SeasonPassLoopableRewardInstance::Reset() {
    totalCurrencyStored = totalRewardsGiven = 0;
    isCompleted = isClaimed = false;
}

// --- The season ---

std::shared_ptr<SeasonPassInstance> SeasonPassSO::GetInstance() {
    auto season = std::make_shared<SeasonPassInstance>();
    season->QuestList.SetInstances(GetNewInstances(questList));
    season->FreeRewardsList.SetInstances(GetNewInstances(freeRewardsList));
    season->PremiumRewardsList.SetInstances(GetNewInstances(premiumRewardsList));
    season->LoopableRewardsList.SetInstances(GetNewInstances(loopableRewardsList));
    return season;
}

void SeasonPassSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("questList", questList);
    fields("freeRewardsList", freeRewardsList);
    fields("premiumRewardsList", premiumRewardsList);
    fields("loopableRewardsList", loopableRewardsList);
    fields("seasonPassTitle", seasonPassTitle);
    fields("seasonalCharacter", seasonalCharacter);
    fields("seasonalBackgroundSprite", seasonalBackgroundSprite);
}

std::optional<std::int64_t> SeasonPassInstance::GetSecondsLeft() const {
    const std::optional<DateTime> end = TarselDateTimeParser::CreateDateTimeFromString(seasonPassLimitDate);
    if (!end) return {};
    return *end - TarselDateTimeParser::DateTimeUtcNow();
}

SeasonPassInstance& GetSeasonPass() { return *Shared<SeasonPassInstanceListSO>().GetUnique(); }
