#pragma once

#include <functional>
#include <string>

#include "engine/frame.h"

// The whole game with its server, at 1080 x 1920, as a new player. Its folder is deleted at the end.
class RunningGame {
public:
    RunningGame();
    ~RunningGame();

private:
    std::string folder;
};

// Plays a line of a play script. If it fails, the benchmark ends, because it would measure something else.
void Play(
    const std::string& line,
    const std::function<void(float seconds)>& playFrame = [](float seconds) { StepFrame(seconds); });

// Starts as the rich player, with six skills on AUTO and five companions. He spends his gold as he gets it.
void BringFullParty();

// Plays a frame, and lists the quads that a graphics card would get, with all their drawings and letters.
void PlayAndListFrame(float seconds = 1 / 60.0f);
// Plays a frame and draws all its pixels.
void PlayAndDrawFrame();
