#pragma once

#include "engine/objects/object.h"

// Turns the money that the player has spent into his VIP level. Everybody else reads that level, and hears of
// it, beside its record (records/liveops/vip.h).
class VIPSystemManager : public Component {
public:
    void Wake() override { CalculateVIP(); }
    void Start() override { StartRoutine(TellLateListeners()); }

    // From the shop's counters of all that was ever bought. The shop calls it behind every purchase.
    static void CalculateVIP();
    static void CalculateCurrentVIPLevel(float totalMoneySpent);

private:
    Routine TellLateListeners();
};

// The manager, and the bar beside the player's portrait.
void BuildVip();
