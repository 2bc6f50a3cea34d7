#include "startup/server/connectivity.h"

#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "platform/device.h"
#include "startup/server/server_error_manager.h"
#include "widgets/canvas_order.h"

namespace {

constexpr float waitTimes[] = {10, 5, 5};  // seconds before the next look, after so many failures
constexpr int failuresForgiven = 2;
constexpr float cloudSeconds = 2;

}  // namespace

Routine ClientServerContainerController::ConnectivityCheckSequence() {
    while (checking) {
        co_await Seconds(waitTimes[connectionNotReachableCounter]);
        if (TheDevice().isInternetReachable) {
            ResetConnectionStatus();
            continue;
        }
        ShowContainer();
        if (++connectionNotReachableCounter > failuresForgiven) checking = false;
    }
    for (;;) {
        RaiseServerError("500");
        co_await Seconds(1);
    }
}

void ClientServerContainerController::ShowContainer() {
    if (cloudAnimationContainer) cloudAnimationContainer->Show();
    hiding.Stop();
    hiding = StartRoutine(HideContainerAfterDelay(cloudSeconds));
}

Routine ClientServerContainerController::HideContainerAfterDelay(float seconds) {
    co_await Seconds(seconds);
    HideContainer();
}

void ClientServerContainerController::HideContainer() {
    if (cloudAnimationContainer) cloudAnimationContainer->Hide();
}

void ClientServerContainerController::ResetConnectionStatus() {
    if (connectionNotReachableCounter == 0) return;
    connectionNotReachableCounter = 0;
    HideContainer();
}

namespace {

class Cloud : public Component {
public:
    void Wake() override {
        Image& cloud = AddImage(*this, {Middle(150), Top(220, 150)}, "icons/offline");
        auto& view = cloud.GetObject().Add<ViewContainer>();
        GetObject().Add<ClientServerContainerController>().cloudAnimationContainer = &view;
    }
};
const RegisteredScreen clouds(
    "Connection", [](Object& screen) { screen.Add<Cloud>(); }, canvas_order::connection);

}  // namespace
