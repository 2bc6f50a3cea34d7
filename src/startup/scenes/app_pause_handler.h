#pragma once

#include "engine/objects/object.h"

// When the player comes back, the clock is fetched, and after a long absence the game starts anew. Each
// answer of the clock gives back the pickaxes and the energy that have grown meanwhile.
class AppPauseHandler : public Component {
public:
    double secondsAFKMaximumToContinueGame = 900;

    void Wake() override;
    void Start() override;
    void Update() override;  // a laptop falls asleep without a word
    void Paused(bool paused) override { paused ? SetPauseDateTimeMoment() : Return(); }
    void Focused(bool focused) override { focused ? Return() : SetPauseDateTimeMoment(); }

private:
    void SetPauseDateTimeMoment();
    void ReadPauseDateTimeMoment();
    void Return();

    double asleepBefore = 0;  // seconds
};
