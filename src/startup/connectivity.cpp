#include "startup/connectivity.h"

#include "engine/interface/screens.h"
#include "platform/device.h"
#include "startup/server_error_manager.h"
#include "widgets/pieces.h"

namespace {

constexpr float waitTimes[] = {10, 5, 5};  // seconds before the next look, after so many failures
constexpr int failuresForgiven = 2;
constexpr float cloudSeconds = 2;
constexpr float secondsBetweenLooks = 3;
constexpr int offlineCanvas = 1940;

}  // namespace

// --- The watch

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
        if (auto* errors = Singleton<ServerErrorManager>::get()) errors->SetError("500");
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

// --- The panel without internet

void CheckConnectionSystem::Wake() {
    Image& curtain = AddImage(*this, Fill(), "", theme::curtain.WithAlpha(0.7f));
    curtain.receivesTouches = true;
    connectionErrorPanel = &curtain.GetObject();
    WindowParts window = AddWindow(curtain, "No connection", {950, 830}, "", theme::danger);
    window.close.GetObject().SetActive(false);
    AddImage(window.panel, {Middle(310), Top(100, 310)}, "icons/offline");
    AddLabel(window.panel, {Stretch(60, 60), Top(430, 160)},
             "There is no internet connection. The game goes on as soon as it is back.", {36, theme::text},
             Align::Center)
        .wraps = true;
    Button& retry = AddButton(window.panel, "Retry", {Stretch(54, 54), Bottom(48, 146)}, theme::action);
    AddCaption(retry, "<size=70><sprite=icons/restore></size> Retry", {Stretch(18, 18), Stretch(10, 16)},
               {56, theme::text});
    retry.OnClick.Add(*this, &CheckConnectionSystem::Check);
    window.view.InstantShow();
}

void CheckConnectionSystem::Check() { connectionErrorPanel->SetActive(!TheDevice().isInternetReachable); }

Routine CheckConnectionSystem::CheckRepeatedly() {
    for (;;) {
        Check();
        co_await Seconds(secondsBetweenLooks);
    }
}

namespace {

const RegisteredScreen offline(
    "Offline", [](Object& screen) { screen.Add<CheckConnectionSystem>(); }, offlineCanvas);

class Cloud : public Component {
public:
    void Wake() override {
        Image& cloud = AddImage(*this, {Middle(150), Top(220, 150)}, "icons/offline");
        auto& view = cloud.GetObject().Add<ViewContainer>();
        GetObject().Add<ClientServerContainerController>().cloudAnimationContainer = &view;
    }
};
const RegisteredScreen clouds("Connection", [](Object& screen) { screen.Add<Cloud>(); }, offlineCanvas);

}  // namespace
