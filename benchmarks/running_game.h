#pragma once

#include <functional>
#include <string>

#include "engine/frame.h"

// The whole game with its server, at 1080 x 1920, on a new player's folder that goes with it.
class RunningGame {
public:
    RunningGame();
    ~RunningGame();

private:
    std::string folder;
};

// A line of a play script. One that fails ends the benchmark: it would measure something else.
void Play(
    const std::string& line,
    const std::function<void(float seconds)>& playFrame = [](float seconds) { StepFrame(seconds); });

// The rich player with six skills on AUTO and five companions, who spends his gold as it comes.
void BringFullParty();

// A frame up to the list of quads that a graphics card would get, with all drawings and letters for it.
void PlayAndListFrame(float seconds = 1 / 60.0f);
// A frame down to the pixels.
void PlayAndDrawFrame();
