#include "liveops/quests/gameplay_quests_manager.h"

#include <fmt/format.h>

#include "engine/interface/screens.h"
#include "framework/remote_config_manager.h"
#include "framework/saturating.h"
#include "liveops/quests/quest_evaluators.h"
#include "platform/services/analytics.h"
#include "player/feature_lock.h"
#include "player/resources_manager.h"
#include "records/liveops/quest_types.h"
#include "records/player/player.h"
#include "startup/saving/persistency_manager.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr float saveDelaySeconds = 1.5f;  // so that several quick claims are saved together

QuestConfiguration& Chain() { return GetPlayerData()->questConfiguration; }

}  // namespace

void GameplayQuestsManager::SetupCurrentQuest() {
    currentGameplayQuestInstance = GetPlayerData() ? Chain().GetCurrentQuest() : nullptr;
    Refresh();
}

void GameplayQuestsManager::Refresh() {
    OnRefreshed.Raise();
    if (currentGameplayQuestInstance && currentGameplayQuestInstance->IsCompleted) OnQuestCompleted().Raise();
}

void GameplayQuestsManager::CountQuests(const GameplayQuestTypeSO* type, int amount) {
    if (!currentGameplayQuestInstance) return;
    for (const auto& quest : Chain().GetAllQuestsCompatibleAndNotClaimed(type)) {
        quest->SetCurrentAmount(AddSaturating(quest->currentAmount, amount));
        if (quest == currentGameplayQuestInstance) Refresh();
    }
}

bool GameplayQuestsManager::IsSwitchedOn() {
    return RemoteConfigManager::GetValue("GameplayQuests").AsBool();
}

void GameplayQuestsManager::TryClaimCurrentQuest() {
    if (!currentGameplayQuestInstance || !currentGameplayQuestInstance->IsCompleted) return;
    if (!IsSwitchedOn()) return ShowNotice(underMaintenance);
    ClaimQuest(*currentGameplayQuestInstance);
}

void GameplayQuestsManager::ClaimQuest(GameplayQuestInstance& quest) {
    quest.IsClaimed = true;
    const ResourceAmount reward(quest.RewardSpecification());
    AddResource(reward);
    OnRewardPaid.Raise(reward);
    if (dynamic_cast<GameplayQuestUpgradeDefeatEnemies*>(quest.GameplayQuestType())) {
        ResetEnemiesDefeated(quest.GameplayQuestType());
    }
    OnQuestClaimed().Raise();

    SetupCurrentQuest();
    SendDesignEvent(fmt::format("QUEST:COMPLETE:Quest_{:03}", quest.questIndex));
    OnNewQuestSetted().Raise();

    // Never postpone a save that is due: some players claim a hundred missions in a row.
    if (!SaveAllCoroutine.IsRunning()) SaveAllCoroutine = StartRoutine(TryForceSaveAll());
}

// The next mission that counts enemies starts at zero.
void GameplayQuestsManager::ResetEnemiesDefeated(const GameplayQuestTypeSO* type) {
    for (const auto& quest : Chain().GetAllQuestsCompatibleAndNotClaimed(type)) quest->Reset();
}

Routine GameplayQuestsManager::TryForceSaveAll() {
    co_await Seconds(saveDelaySeconds);
    ForceSaveAll();
}

void BuildMissions() {
    Create("Missions", nullptr,
           [](Object& object) { object.Add<QuestEvaluators>(object.Add<GameplayQuestsManager>()); });
    CreateScreen("Mission");
}
