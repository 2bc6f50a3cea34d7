#pragma once

#include "engine/objects/object.h"

class FunelUnitSO;
class GameplayQuestSO;
class UnlockeableSlotSO;

// Decides whether the campaign is open to the player. Until it is, no waves come and the map does not move.
class LandingGameplayLimiterManager : public Component {
public:
    UnlockeableSlotSO* landingUnlockableSlot = nullptr;
    FunelUnitSO* firstDialogueFunnelUnit = nullptr;  // passing this lesson also opens the campaign

    bool IsLandingUnlocked = false;

    void Wake() override { CheckForLandingUnlock(); }
    void CheckForLandingUnlock();
};

void BuildLandingGate();

// Returns whether the campaign is open to the player. Returns false if there is no gate.
bool IsLandingUnlocked();
// Whether the player has cleared a stage. Then the gate is open, even if his save is older than the lessons.
bool HasFoughtInCampaign();
// Whether the gate is open, and the player has reached this mission or passed this lesson. The mission or the
// lesson may be null.
bool IsLedTo(const GameplayQuestSO* mission, const FunelUnitSO* lesson);
