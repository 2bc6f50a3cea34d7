#pragma once

#include "engine/objects/object.h"

// What a new player sees while the campaign is closed: a gate across the road, and instead of the mission a
// bar that leads to Special Ops. `LandingGameplayLimiterManager` decides whether the gate is closed.
class LandingGameplayLimiterAction : public Component {
public:
    static constexpr float openingSeconds = 1.4f;

    void Start() override;
    void Update() override;
    void OpenGate();
    void RemoveGate();  // without an animation; also closes the map that `Start` has opened

private:
    void BuildGate();
    void BuildBar();
    void Hide();
    static void PassOpeningLessons();

    Object *street = nullptr, *landingCoverGateImage = nullptr, *padlock = nullptr;
};

void BuildLandingGameplayLimiter();
