#pragma once

#include "engine/interface/build.h"

// The lettering "VICTORY!" that pops up over a fight that was won, with stars that spring out of it.
class VictoryVFX : public Component {
public:
    void Wake() override;

    void StartVictorySequence();

private:
    Routine VictorySequence();
    void SpringStars(float pace);
    void Reset();

    Object* stars = nullptr;
    Object* victoryTransform = nullptr;
    Group* surface = nullptr;
    RoutineHandle sequence;
};
