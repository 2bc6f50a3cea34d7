#pragma once

#include "engine/interface/view_container.h"

class Image;

// Watches while the game runs whether the device still reaches the internet. A small cloud, crossed out,
// tells of the first failures; after the third the game must start anew.
class ClientServerContainerController : public Component {
public:
    void Wake() override;
    void Start() override { StartRoutine(ConnectivityCheckSequence()); }

    // Each for two seconds: the cloud at work, and the one that is crossed out.
    void ShowContainer() { ShowCloud(Cloud::Busy); }
    void HandleNoConnection() { ShowCloud(Cloud::Offline); }
    void HideContainer();
    void ResetConnectionStatus();
    // While the store is asked, the cloud is at work.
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
