#pragma once

#include "engine/objects/object.h"

class InteractiveLevelSO;
class InteractiveZoneSO;

// Stands behind the map on the main screen: takes the energy for a level and leaves for its mode, and opens
// the map again for who comes back from one.
class InteractiveMapsManager : public Component {
public:
    void Start() override;

    // Less while the campaign is still closed, and never more than he has where he may enter all the same.
    static int GetEnergyCost(const InteractiveZoneSO& zone, const InteractiveLevelSO& level);
    // He must hold all of the zone's energy, also where less is taken. But a level that he has yet to win for
    // the campaign to open is never closed to him: he has nothing else to play.
    static bool CanEnter(const InteractiveZoneSO& zone, const InteractiveLevelSO& level);
    // The level that `HordeDefenseDataSO` names. Short of energy, the offer for it comes instead.
    static void EnterLevelPressed();

private:
    Routine ReopenMap();
    static Routine PayForTornWin();
};

// The map's managers, for the main screen.
void BuildSpecialOps();
