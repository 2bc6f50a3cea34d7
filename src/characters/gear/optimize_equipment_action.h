#pragma once

#include "engine/objects/object.h"
#include "records/liveops/vip.h"

// One press that upgrades and fuses every card, and equips the best of everything.
class OptimizeEquipmentAction : public Component {
public:
    // For everybody while the remote switch says so; else from VIP 2 on.
    static bool IsAllowed(const VIPLevelSO& level = GetVipLevel());

    // Does the work, saves and says so; or says what would allow it.
    void Press();

    static void OptimizeAll();
    // The strongest gear of each type, also into a slot that is still locked; companions and skills by their
    // damage a second.
    static void OptimizeItemsEquipped();

private:
    Routine TellSoon();
};

void BuildOptimizeEquipment();
