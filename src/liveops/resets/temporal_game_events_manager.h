#pragma once

#include "engine/objects/object.h"

class TemporalGameEventSO;

// Asks the server which timed event runs, whenever a returning player has been loaded.
class TemporalGameEventsManager : public Component {
public:
    void Start() override;

    // Without a readable answer it is the first of the list; a number that names none changes nothing.
    void GetActiveTemporalGameEventFromServer() { StartRoutine(Select()); }
    static TemporalGameEventSO* GetBoostedRole();  // the event that runs, or none

private:
    Routine Select();
};
