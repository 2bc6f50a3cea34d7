#pragma once

#include "engine/objects/object.h"

class InteractiveLevelSO;
class InteractiveZoneSO;

// The rules behind the map on the main screen. Takes the energy for a level and starts its mode, and opens
// the map again when the player comes back from a level.
class InteractiveMapsManager : public Component {
public:
    void Start() override;

    // Returns how much energy entering takes. It is less while the campaign is still closed. A player who may
    // enter without enough energy pays only what he has.
    static int GetEnergyCost(const InteractiveZoneSO& zone, const InteractiveLevelSO& level);
    // The player must have all of the zone's energy, even if less is taken. But he can always enter a level
    // that he still has to win to open the campaign, because he has nothing else to play.
    static bool CanEnter(const InteractiveZoneSO& zone, const InteractiveLevelSO& level);
    // Enters the level that `HordeDefenseDataSO` names. If the player is short of energy, offers him some
    // instead.
    static void EnterLevelPressed();

private:
    Routine ReopenMap();
    static Routine PayForTornWin();
};

// Builds the map's managers for the main screen.
void BuildSpecialOps();
