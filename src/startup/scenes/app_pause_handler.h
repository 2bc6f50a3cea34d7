#pragma once

#include "engine/objects/object.h"

// When the player comes back, fetches the server's time and, after a long absence, restarts the game.
// Whenever the time arrives, pays the pickaxes and the energy that have grown since.
class AppPauseHandler : public Component {
public:
    double secondsAFKMaximumToContinueGame = 900;

    void Wake() override;
    void Start() override;
    void Update() override;  // because a laptop falls asleep without notice
    void Paused(bool paused) override { paused ? SetPauseDateTimeMoment() : Return(); }
    void Focused(bool focused) override { focused ? Return() : SetPauseDateTimeMoment(); }

private:
    void SetPauseDateTimeMoment();
    void ReadPauseDateTimeMoment();
    void Return();
    static Routine RestartGame();

    double asleepBefore = 0;  // seconds
};
