#pragma once

#include <vector>

#include "specialops/decisions/decision.h"

class InteractiveLevelSO;
class InteractiveZoneSO;

// Decides which three cards are offered, and what they are worth.

constexpr int largestSquad = 4;     // besides the soldier
constexpr int lastWeaponLevel = 2;  // up to this level, the first pick of a survival run is a free weapon

struct Deal {
    std::vector<Decision> cards;
    bool isGuided = false;  // no cards for a video, and the cards cannot be replaced
    bool showsHand = false;
};

// Kinds of cards that would change nothing now. They are not dealt.
using UselessKinds = std::vector<DecisionKind>;

Deal DealDefenseCards(const InteractiveZoneSO& zone, int squadSize, const UselessKinds& useless = {});

// The state of a survival run when cards are due.
struct SurvivalPick {
    const InteractiveZoneSO& zone;
    const InteractiveLevelSO& level;
    int decisionsTaken = 0;
    int squadSize = 0;
    int gems = 0;
    bool isLandingUnlocked = true;
    UselessKinds useless = {};
};
// At least one of the cards can always be taken without a video.
Deal DealSurvivalCards(const SurvivalPick& pick);
