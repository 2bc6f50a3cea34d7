#pragma once

#include "engine/objects/object.h"

// Turns taps on the battlefield into shots, unless they hit the interface. Only the first finger counts.
class TapAttackInputManager : public Component {
public:
    void Update() override;

    void TapAttackPressed(Vec3 worldPoint);
};

// Shows an effect under the first finger when it comes down, even on buttons.
class TapFeedbackManager : public Component {
public:
    Template tapFeedbackParticles;
    Ref<Object> tapFeedbackUI;  // the canvas that shows the effects

    void Update() override;
};

void BuildTapAttacks();
