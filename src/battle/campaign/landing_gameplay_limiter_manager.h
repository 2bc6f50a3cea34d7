#pragma once

#include "engine/objects/object.h"

class FunelUnitSO;
class GameplayQuestSO;
class UnlockeableSlotSO;

// Whether the campaign is open to the player yet. While it is not, no wave comes and the map stands still.
class LandingGameplayLimiterManager : public Component {
public:
    UnlockeableSlotSO* landingUnlockableSlot = nullptr;
    FunelUnitSO* firstDialogueFunnelUnit = nullptr;  // who passed this lesson may enter too

    bool IsLandingUnlocked = false;

    void Wake() override { CheckForLandingUnlock(); }
    void CheckForLandingUnlock();
};

void BuildLandingGate();

// False where no such gate is loaded.
bool IsLandingUnlocked();
// He has cleared a stage. The gate is never closed to him, though his save may be older than the lessons.
bool HasFoughtInCampaign();
// The gate is open, and this mission has come up or this lesson is passed. Either may be none.
bool IsLedTo(const GameplayQuestSO* mission, const FunelUnitSO* lesson);
