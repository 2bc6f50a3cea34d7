#include "records/liveops/daily_challenge.h"

#include "framework/saturating.h"
#include "records/cards/summons.h"
#include "records/characters/companions.h"
#include "records/characters/gear.h"
#include "records/shared.h"
#include "records/specialops/special_ops.h"
#include "records/stats/statistics.h"

const AssetClasses<DailyChallengeQuestSO, DailyChallengeDaySO, DailyChallengeRewardSO, DailyChallengeSO,
                   DailyChallengeInstanceCollection>
    challengeClasses;

EnumNames NamesOf(DailyChallengeQuestType) {
    return {"Weekly_Login",        "Try_Level",          "Enhance_Atk",       "Enhance_Hp",
            "Enhance_CritChance",  "Enhance_DoubleShot", "Watch_Ads",         "Complete_Research",
            "Destroy_Mine_Tiles",  "Open_Flying_Chest",  "Clear_Boss_Rush",   "Clear_Gold_Rush",
            "Clear_Zombie_King",   "Receive_Blessing",   "Enhance_Character", "Complete_Zazozidoza",
            "Complete_Deadplains", "Summon_Gear",        "Summon_Skill",      "Summon_Companion"};
}

void DailyChallengeQuestSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("questDescription", questDescription);
    fields("type", type);
    fields("globalLevelContext", globalLevelContext);
    fields.Optional("statistic", statistic);
    fields.Optional("targetLevel", targetLevel);
    fields.Optional("shopSectionModel", shopSectionModel);
    fields("targetAmount", targetAmount);
    fields("reward", reward);
}

void DailyChallengeQuestSO::Check(const ContentComplaint& complain) const {
    using enum DailyChallengeQuestType;
    if (targetAmount < 1) complain("targetAmount must be at least 1");
    if (type == Try_Level && !globalLevelContext.targetDifficulty) complain("needs a globalLevelContext");
    if (type >= Enhance_Atk && type <= Enhance_DoubleShot && !statistic) complain("needs a statistic");
    if ((type == Complete_Zazozidoza || type == Complete_Deadplains) && !targetLevel)
        complain("needs a targetLevel");
    if (type >= Summon_Gear && !shopSectionModel) complain("needs a shopSectionModel");
}

void DailyChallengeQuestInstance::AddStep(int value) { SetValue(AddSaturating(currentAmount, value)); }

void DailyChallengeQuestInstance::SetValue(int value) {
    if (currentAmount < GetModel()->targetAmount) currentAmount = value;
    if (currentAmount >= GetModel()->targetAmount) isCompleted = true;
}

std::shared_ptr<DailyChallengeDayInstance> DailyChallengeDaySO::GetInstance() {
    auto day = std::make_shared<DailyChallengeDayInstance>();
    day->quests.SetInstances(GetNewInstances(quests));
    return day;
}

void DailyChallengeDaySO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("quests", quests);
}

void DailyChallengeRewardSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("targetAmount", targetAmount);
    fields("isChestReward", isChestReward);
    fields("summonQuantity", summonQuantity);
    fields("isGiftReward", isGiftReward);
    fields("giftQuantity", giftQuantity);
    fields.Optional("reward", reward);
}

void DailyChallengeRewardSO::Check(const ContentComplaint& complain) const {
    if (!isChestReward && !isGiftReward && !reward.specificationResource) complain("has no reward");
}

std::shared_ptr<DailyChallengeInstance> DailyChallengeSO::GetInstance() {
    auto challenge = std::make_shared<DailyChallengeInstance>();
    challenge->dayInstances.SetInstances(GetNewInstances(days));
    challenge->rewardInstances.SetInstances(GetNewInstances(rewards));
    return challenge;
}

void DailyChallengeSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("days", days);
    fields("rewards", rewards);
    fields("permittedShops", permittedShops);
    fields("giftWeapon", giftWeapon);
    fields("giftHelmet", giftHelmet);
    fields("giftCompanion", giftCompanion);
}

std::vector<DailyChallengeQuestInstance*> DailyChallengeInstance::ListQuests() const {
    std::vector<DailyChallengeQuestInstance*> all;
    for (const auto& day : dayInstances.GetItems()) {
        for (const auto& quest : day->quests.GetItems()) all.push_back(quest.get());
    }
    return all;
}

DailyChallengeInstance& GetDailyChallenge() {
    return *Shared<DailyChallengeInstanceCollection>().GetUnique();
}
