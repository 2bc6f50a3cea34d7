#include "records/liveops/quests.h"

#include <algorithm>
#include <ranges>

#include "records/liveops/quest_types.h"
#include "records/player/player.h"

const AssetClasses<GameplayQuestSO> questClasses;

namespace {

bool IsLastMission(const GameplayQuestSO& mission) {
    const auto isMission = [&](const std::unique_ptr<Asset>& asset) {
        const Asset& any = *asset;
        return typeid(any) == typeid(mission);  // much faster than casting every asset
    };
    return std::ranges::find_if(AllAssets() | std::views::reverse, isMission)->get() == &mission;
}

}  // namespace

void GameplayQuestSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("gameplayQuestType", gameplayQuestType);
    fields("targetAmount", targetAmount);
    fields("rewards", rewards);
}

void GameplayQuestSO::Check(const ContentComplaint& complain) const {
    if (targetAmount < 1) complain("targetAmount must be at least 1");
    if (rewards.empty()) complain("rewards is empty");
    const bool countsEnemies = dynamic_cast<const GameplayQuestUpgradeDefeatEnemies*>(gameplayQuestType);
    if (gameplayQuestType && !countsEnemies && IsLastMission(*this))
        complain("repeats for ever as the last mission, so it must count enemies");
}

void GameplayQuestInstance::SetCurrentAmount(int amount) {
    currentAmount = amount;
    if (amount >= GetModel()->targetAmount) IsCompleted = true;
}

void GameplayQuestInstance::Reset() {
    currentAmount = 0;
    IsCompleted = IsClaimed = false;
}

std::shared_ptr<GameplayQuestInstance> QuestConfiguration::GetCurrentQuest() {
    if (instances.empty()) return nullptr;
    const auto next = std::ranges::find_if(instances, [](const auto& quest) { return !quest->IsClaimed; });
    if (next != instances.end()) return *next;
    instances.back()->Reset();
    return instances.back();
}

std::vector<std::shared_ptr<GameplayQuestInstance>> QuestConfiguration::GetAllQuestsCompatibleAndNotClaimed(
    const GameplayQuestTypeSO* type) const {
    std::vector<std::shared_ptr<GameplayQuestInstance>> found;
    for (const auto& quest : instances) {
        if (!quest->IsClaimed && quest->GameplayQuestType() == type) found.push_back(quest);
    }
    return found;
}

GameplayQuestInstance* QuestConfiguration::Find(std::string_view id) const {
    for (const auto& quest : instances) {
        if (quest->GetModel()->ID == id) return quest.get();
    }
    return nullptr;
}

GameplayQuestInstance* GetCurrentQuest() {
    PlayerGameplayDataInstance* player = GetPlayerData();
    return player ? player->questConfiguration.GetCurrentQuest().get() : nullptr;
}

Event<>& OnQuestClaimed() {
    static Event<> event;
    return event;
}

Event<>& OnNewQuestSetted() {
    static Event<> event;
    return event;
}

Event<>& OnQuestCompleted() {
    static Event<> event;
    return event;
}
