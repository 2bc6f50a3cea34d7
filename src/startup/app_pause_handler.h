#pragma once

#include "engine/objects/object.h"

// When the player comes back, the clock is fetched, and after a long absence the game starts anew.
class AppPauseHandler : public Component {
public:
    double secondsAFKMaximumToContinueGame = 900;

    void Paused(bool paused) override { paused ? SetPauseDateTimeMoment() : Return(); }
    void Focused(bool focused) override { focused ? Return() : SetPauseDateTimeMoment(); }

private:
    void SetPauseDateTimeMoment();
    void ReadPauseDateTimeMoment();
    void Return();

    std::int64_t pausedAt = 0;  // milliseconds on the clock that runs on while the phone sleeps; 0: never
};
