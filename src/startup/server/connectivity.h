#pragma once

#include "engine/interface/view_container.h"

class Image;

// Checks during the game whether the device can still reach the internet. A small, crossed-out cloud shows
// the first failures; after the third, the game has to restart.
class ClientServerContainerController : public Component {
public:
    void Wake() override;
    void Start() override { StartRoutine(ConnectivityCheckSequence()); }

    // Each briefly shows a cloud: a busy one, or one that is crossed out.
    void ShowContainer() { ShowCloud(Cloud::Busy); }
    void HandleNoConnection() { ShowCloud(Cloud::Offline); }
    void HideContainer();
    void ResetConnectionStatus();
    // Shows the busy cloud whenever a purchase starts.
    void AddIAPListeners(Event<>& purchaseStarted) {
        purchaseStarted.Add(*this, &ClientServerContainerController::ShowContainer);
    }

private:
    enum class Cloud { Busy, Offline };
    void ShowCloud(Cloud cloud);
    Routine ConnectivityCheckSequence();
    Routine HideContainerAfterDelay(float seconds);

    ViewContainer* cloudAnimationContainer = nullptr;
    Image* picture = nullptr;
    Object* turningArrow = nullptr;
    bool checking = true;
    int connectionNotReachableCounter = 0;
    RoutineHandle hiding;
};
