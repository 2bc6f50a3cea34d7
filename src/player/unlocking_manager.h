#pragma once

#include "records/player/unlocking.h"

// Tells whether a lock is open, and what opens it.
namespace UnlockingManager {

// Always closed for a player who has not begun the campaign.
bool CheckIfUnlock(const UnlockingSpecification& condition);
// The campaign's best position has reached this one; waves do not count.
bool CheckIfUnlock(const GlobalLevelProgression& position);

// "Unlock at <color=#BF9D27>Quest 5</color>"; nothing for locks that word their own text.
std::string UnlockingSpecificationToString(const UnlockingSpecification& condition,
                                           const char* color = "#BF9D27");

// Marks all locks that are open by now in the player's record.
void CheckAndUpdatePlayerUnlockables();

}  // namespace UnlockingManager
