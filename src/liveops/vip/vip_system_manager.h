#pragma once

#include "engine/objects/object.h"

// Calculates the player's VIP level from the money that he has spent. Other code finds the level and its
// event in records/liveops/vip.h.
class VIPSystemManager : public Component {
public:
    void Wake() override { CalculateVIP(); }
    void Start() override { StartRoutine(TellLateListeners()); }

    // Adds up the shop's counters of everything ever bought. The shop calls this after every purchase.
    static void CalculateVIP();
    static void CalculateCurrentVIPLevel(float totalMoneySpent);

private:
    Routine TellLateListeners();
};

// Builds the manager, and the bar beside the player's portrait.
void BuildVip();
