#pragma once

#include "records/player/unlocking.h"

// Checks whether a lock is open, and describes what opens it.
namespace UnlockingManager {

// Always false while there is no player.
bool CheckIfUnlock(const UnlockingSpecification& condition);
// Whether the player's best position in the campaign has reached this one. Waves do not count.
bool CheckIfUnlock(const GlobalLevelProgression& position);

// "Unlock at <color=#BF9D27>Quest 5</color>"; empty unless a quest or a stage of the campaign opens the lock.
std::string UnlockingSpecificationToString(const UnlockingSpecification& condition,
                                           const char* color = "#BF9D27");

// Marks all locks that are now open in the player's record.
void CheckAndUpdatePlayerUnlockables();

}  // namespace UnlockingManager
