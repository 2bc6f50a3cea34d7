#include "startup/server/connectivity.h"

#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "engine/objects/tween.h"
#include "platform/web.h"
#include "startup/server/server_error_manager.h"
#include "widgets/canvas_order.h"

namespace {

constexpr float waitTimes[] = {10, 5, 5};  // seconds until the next check, after 0, 1 and 2 failures
constexpr int failuresForgiven = 2;
constexpr float cloudSeconds = 2, turnSeconds = 1;

const RegisteredScreen connection(
    "Connection", [](Object& screen) { screen.Add<ClientServerContainerController>(); },
    canvas_order::connection);

}  // namespace

void ClientServerContainerController::Wake() {
    picture = &AddImage(*this, {Right(130, 100), Top(140, 100)}, "");
    cloudAnimationContainer = &picture->GetObject().Add<ViewContainer>();
    turningArrow = &AddImage(*picture, {Middle(52), Middle(52, 3)}, "icons/refresh").GetObject();
    tween::Rotate(*turningArrow, 360, turnSeconds).SetEase(Ease::Linear).Loop();
}

Routine ClientServerContainerController::ConnectivityCheckSequence() {
    while (checking) {
        co_await Seconds(waitTimes[connectionNotReachableCounter]);
        if (IsInternetReachable()) {
            ResetConnectionStatus();
            continue;
        }
        HandleNoConnection();
        if (++connectionNotReachableCounter > failuresForgiven) checking = false;
    }
    for (;;) {
        RaiseServerError("500");
        co_await Seconds(1);
    }
}

void ClientServerContainerController::ShowCloud(Cloud cloud) {
    picture->picture = cloud == Cloud::Busy ? "icons/cloud" : "icons/offline";
    turningArrow->SetActive(cloud == Cloud::Busy);
    cloudAnimationContainer->Show();
    hiding.Stop();
    hiding = StartRoutine(HideContainerAfterDelay(cloudSeconds));
}

Routine ClientServerContainerController::HideContainerAfterDelay(float seconds) {
    co_await Seconds(seconds);
    HideContainer();
}

void ClientServerContainerController::HideContainer() { cloudAnimationContainer->Hide(); }

void ClientServerContainerController::ResetConnectionStatus() {
    if (connectionNotReachableCounter == 0) return;
    connectionNotReachableCounter = 0;
    HideContainer();
}
