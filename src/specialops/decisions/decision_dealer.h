#pragma once

#include <vector>

#include "specialops/decisions/decision.h"

class InteractiveLevelSO;
class InteractiveZoneSO;

// Which three cards come, and what they are worth.

constexpr int largestSquad = 4;     // beside the soldier
constexpr int lastWeaponLevel = 2;  // of every zone: until there the first pick is a weapon, for nothing

struct Deal {
    std::vector<Decision> cards;
    bool isGuided = false;  // no card for a video, and no new cards
    bool showsHand = false;
};

Deal DealDefenseCards(const InteractiveZoneSO& zone, int squadSize);

// Where a survival run stands when cards are due.
struct SurvivalPick {
    const InteractiveZoneSO& zone;
    const InteractiveLevelSO& level;
    int decisionsTaken = 0;
    int squadSize = 0;
    int gems = 0;
    bool isLandingUnlocked = true;
};
// One of them can always be had without a video.
Deal DealSurvivalCards(const SurvivalPick& pick);
