#pragma once

#include "engine/objects/object.h"
#include "records/liveops/vip.h"

// One press that upgrades and fuses every card, and equips the best of everything.
class OptimizeEquipmentAction : public Component {
public:
    // Open to all players if the remote settings say so, otherwise from VIP level 2 on.
    static bool IsAllowed(const VIPLevelSO& level = GetVipLevel());

    // Optimizes, and says so in a notice. If it is locked, the notice says what unlocks it.
    void Press();

    static void OptimizeAll();
    // Equips the strongest gear of each type, even in a slot that is still locked, and the companions and
    // skills with the most damage per second.
    static void OptimizeItemsEquipped();

private:
    Routine TellSoon();
};

void BuildOptimizeEquipment();
