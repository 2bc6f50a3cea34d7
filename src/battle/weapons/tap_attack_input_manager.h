#pragma once

#include "engine/objects/object.h"

// Turns taps on the battlefield into shots: each new touch beside the interface is one.
class TapAttackInputManager : public Component {
public:
    void Update() override;

    void TapAttackPressed(Vec3 worldPoint);
};

// Shows under the finger that the tap was felt, also on buttons.
class TapFeedbackManager : public Component {
public:
    Template tapFeedbackParticles;
    Ref<Object> tapFeedbackUI;  // the canvas that receives them

    void Update() override;
};

void BuildTapAttacks();
