#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "records/player/unlocking.h"

// Tells whether a lock is open, and what opens it.
class UnlockingManager : public Component {
public:
    Event<std::string> onLockedButtonPressed;  // whoever shows notices shows this text

    // Always closed for a player who has not begun the campaign.
    static bool CheckIfUnlock(const UnlockingSpecification& condition);
    // The campaign's best position has reached this one; waves do not count.
    static bool CheckIfUnlock(const GlobalLevelProgression& position);

    // "Unlock at <color=#BF9D27>Quest 5</color>"; nothing for locks that word their own text.
    static std::string UnlockingSpecificationToString(const UnlockingSpecification& condition,
                                                      const char* color = "#BF9D27");

    // Marks all locks that are open by now in the player's record.
    static void CheckAndUpdatePlayerUnlockables();
};
