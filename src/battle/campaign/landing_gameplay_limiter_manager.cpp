#include "battle/campaign/landing_gameplay_limiter_manager.h"

#include <algorithm>

#include "player/unlocking_manager.h"
#include "records/battle/environments.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "records/player/unlocking.h"

namespace {

constexpr float openMapSpeed = 12;

bool HasPassed(const FunelUnitSO* lesson) {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    return player && lesson && std::ranges::any_of(player->funelInstancesList, [&](const auto& record) {
               return record->GetModel() == lesson && record->funelPassed;
           });
}

}  // namespace

void LandingGameplayLimiterManager::CheckForLandingUnlock() {
    IsLandingUnlocked = (landingUnlockableSlot &&
                         UnlockingManager::CheckIfUnlock(landingUnlockableSlot->UnlockingSpecification)) ||
                        HasPassed(firstDialogueFunnelUnit);
    if (movementAndTimeConfiguration) {
        movementAndTimeConfiguration->mapSpeed = IsLandingUnlocked ? openMapSpeed : 0;
    }
}

bool IsLandingUnlocked() {
    const auto* gate = Singleton<LandingGameplayLimiterManager>::get();
    return gate && gate->IsLandingUnlocked;
}
