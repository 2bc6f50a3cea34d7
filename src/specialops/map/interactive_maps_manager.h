#pragma once

#include "engine/objects/object.h"

class InteractiveZoneSO;

// Stands behind the map on the main screen: takes the energy for a level and leaves for its mode, and opens
// the map again for who comes back from one.
class InteractiveMapsManager : public Component {
public:
    void Start() override { StartRoutine(ReopenMap()); }

    // Less while the campaign is still closed.
    static int GetEnergyCost(const InteractiveZoneSO& zone);
    // He must hold all of the zone's energy, also where less is taken.
    static bool CanEnter(const InteractiveZoneSO& zone);
    // The level that `HordeDefenseDataSO` names. Short of energy, the offer for it comes instead.
    static void EnterLevel();

private:
    Routine ReopenMap();
};

// The map's managers, for the main screen.
void BuildSpecialOps();
