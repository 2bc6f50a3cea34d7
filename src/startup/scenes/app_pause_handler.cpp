#include "startup/scenes/app_pause_handler.h"

#include "engine/clock.h"
#include "engine/objects/scenes.h"
#include "platform/services/videos.h"
#include "platform/wall_clock.h"
#include "player/feature_time_tracker.h"
#include "player/recharge_manager.h"
#include "records/liveops/vip.h"
#include "records/player/player.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/client_server_connection.h"

namespace {

constexpr double shortestSleep = 5;  // seconds; anything shorter is only a slow frame

// The result grows while no frames are played. On a computer, the game plays on behind other windows, so that
// does not count as sleep.
double GetSecondsAsleep() { return static_cast<double>(GetWallTime()) / 1000 - Now().realTime; }

void RegainResources() {
    // Without the VIP level, the resources' limits are not known yet.
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player || !player->VIPLevelInstance) return;
    for (RechargeManager* recharge : FindAll<RechargeManager>()) recharge->CheckGainedAFK();
}

}  // namespace

void AppPauseHandler::Wake() { SetPauseDateTimeMoment(); }

void AppPauseHandler::Start() {
    if (auto* client = ClientServerConnection::get()) client->TimeUpdated.Add(*this, RegainResources);
    OnVipCalculated().Add(*this, RegainResources);
}

void AppPauseHandler::Update() {
    if (GetSecondsAsleep() - asleepBefore > shortestSleep) {
        ForceSaveAll();
        Return();
    }
    SetPauseDateTimeMoment();
}

void AppPauseHandler::SetPauseDateTimeMoment() { asleepBefore = GetSecondsAsleep(); }

void AppPauseHandler::Return() {
    if (auto* client = ClientServerConnection::get()) client->GetUTCDateTimeFromNetwork();
    StartTrackingFeature("GLOBAL");
    ReadPauseDateTimeMoment();
    SetPauseDateTimeMoment();
}

void AppPauseHandler::ReadPauseDateTimeMoment() {
    if (GetSecondsAsleep() - asleepBefore > secondsAFKMaximumToContinueGame) StartRoutine(RestartGame());
}

// Waits for the end of a video, because a restart would lose its reward.
Routine AppPauseHandler::RestartGame() {
    const auto isOver = [] { return GetVideoOnScreen().empty(); };
    if (!isOver()) co_await Until(isOver);
    LoadSceneAlone("Loading");
}
