#pragma once

#include "engine/interface/view_container.h"

// Watches while the game runs whether the device still reaches the internet. A small cloud tells of the first
// failures; after the third the game must start anew.
class ClientServerContainerController : public Component {
public:
    ViewContainer* cloudAnimationContainer = nullptr;

    void Start() override { StartRoutine(ConnectivityCheckSequence()); }

    // For two seconds.
    void ShowContainer();
    void HideContainer();
    void ResetConnectionStatus();
    // The cloud also tells that the store is being asked.
    void AddIAPListeners(Event<>& purchaseStarted) {
        purchaseStarted.Add(*this, &ClientServerContainerController::ShowContainer);
    }

private:
    Routine ConnectivityCheckSequence();
    Routine HideContainerAfterDelay(float seconds);

    bool checking = true;
    int connectionNotReachableCounter = 0;
    RoutineHandle hiding;
};
