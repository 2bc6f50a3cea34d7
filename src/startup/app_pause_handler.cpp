#include "startup/app_pause_handler.h"

#include "engine/objects/scenes.h"
#include "platform/wall_clock.h"
#include "startup/server/client_server_connection.h"
#include "widgets/feature_time_tracker.h"

void AppPauseHandler::SetPauseDateTimeMoment() { pausedAt = GetWallTime(); }

void AppPauseHandler::Return() {
    if (auto* client = ClientServerConnection::get()) client->GetUTCDateTimeFromNetwork();
    if (auto* times = Singleton<TarselFeatureTimeTrackerManager>::get())
        times->StartTrackingFeature("GLOBAL");
    ReadPauseDateTimeMoment();
}

void AppPauseHandler::ReadPauseDateTimeMoment() {
    if (pausedAt == 0) return;
    const double secondsAway = static_cast<double>(GetWallTime() - pausedAt) / 1000;
    if (secondsAway > secondsAFKMaximumToContinueGame) LoadSceneAlone("Loading");
}
