#pragma once

#include "engine/objects/object.h"

class TemporalGameEventSO;

// Whenever a returning player's save has been loaded, asks the server which timed event is running.
class TemporalGameEventsManager : public Component {
public:
    void Start() override;

    // The server replies with an event's number. A number without an event changes nothing. If there is no
    // readable reply, the first event runs.
    void GetActiveTemporalGameEventFromServer() { StartRoutine(Select()); }
    static TemporalGameEventSO* GetBoostedRole();  // the running event, or null

private:
    Routine Select();
};
