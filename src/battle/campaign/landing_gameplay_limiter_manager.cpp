#include "battle/campaign/landing_gameplay_limiter_manager.h"

#include <algorithm>

#include "battle/fight_scene.h"
#include "engine/content/named_asset.h"
#include "player/unlocking_manager.h"
#include "records/battle/environments.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/player/unlocking.h"

namespace {

constexpr float openMapSpeed = 12;

const NamedAsset<UnlockeableSlotSO> landingLock("landing");
const NamedAsset<FunelUnitSO> firstDialogue("FirstDialogue");

}  // namespace

void BuildLandingGate() {
    Create("Landing gate", nullptr, [](Object& object) {
        auto& gate = object.Add<LandingGameplayLimiterManager>();
        gate.landingUnlockableSlot = landingLock;
        gate.firstDialogueFunnelUnit = firstDialogue;
    });
}

void LandingGameplayLimiterManager::CheckForLandingUnlock() {
    IsLandingUnlocked = (landingUnlockableSlot &&
                         UnlockingManager::CheckIfUnlock(landingUnlockableSlot->UnlockingSpecification)) ||
                        HasPassed(firstDialogueFunnelUnit) || HasFoughtInCampaign();
    GetFightPace().mapSpeed = IsLandingUnlocked ? openMapSpeed : 0;
}

bool IsLandingUnlocked() {
    const auto* gate = Singleton<LandingGameplayLimiterManager>::get();
    return gate && gate->IsLandingUnlocked;
}

bool HasFoughtInCampaign() {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return false;
    const GlobalLevelProgression& best = player->maxGlobalLevelProgression;
    return best.GetTableRow() > 0 || (best.currentLevelDifficulty &&
                                      best.currentLevelDifficulty != player->GetModel()->defaultDifficulty);
}

bool IsLedTo(const GameplayQuestSO* mission, const FunelUnitSO* lesson) {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player || !IsLandingUnlocked()) return false;
    const GameplayQuestInstance* quest = mission ? player->questConfiguration.Find(mission->ID) : nullptr;
    return (quest && (quest->IsCompleted || quest == GetCurrentQuest())) || HasPassed(lesson);
}
