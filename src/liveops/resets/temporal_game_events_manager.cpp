#include "liveops/resets/temporal_game_events_manager.h"

#include "records/liveops/timed_events.h"
#include "records/shared.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/client_server_connection.h"

void TemporalGameEventsManager::Start() {
    PersistencyManager* saves = PersistencyManager::get();
    if (!saves) return;
    saves->OnAllDataLoaded.Add(*this, [this, saves] {
        if (!saves->newUser) GetActiveTemporalGameEventFromServer();
    });
}

TemporalGameEventSO* TemporalGameEventsManager::GetBoostedRole() {
    return Shared<ActiveTemporalGameEvent>().activeTemporalGameEvent;
}

Routine TemporalGameEventsManager::Select() {
    int number = 1;
    co_await ClientServerConnection::GetActiveTemporalGameEvents([&number](int told) { number = told; });
    const std::vector<TemporalGameEventSO*> temporalEventsList = AllAssets<TemporalGameEventSO>();
    if (number < 1 || number > std::ssize(temporalEventsList)) co_return;
    Shared<ActiveTemporalGameEvent>().activeTemporalGameEvent = temporalEventsList[number - 1];
}
