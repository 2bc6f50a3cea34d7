#pragma once

#include "engine/objects/object.h"

// What a new player sees of the closed campaign: a gate across the road, and in place of the mission a bar
// that leads to Special Ops. Whether it is closed, `LandingGameplayLimiterManager` knows.
class LandingGameplayLimiterAction : public Component {
public:
    static constexpr float openingSeconds = 1.4f;

    void Start() override;
    void Update() override;
    void OpenGate();
    void RemoveGate();  // at once, with the map that it has opened

private:
    void BuildGate();
    void BuildBar();
    void Hide();
    static void PassOpeningLessons();

    Object *street = nullptr, *landingCoverGateImage = nullptr, *padlock = nullptr;
};

void BuildLandingGameplayLimiter();
