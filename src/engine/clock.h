#pragma once

#include <cstdint>

// The clock that fights and animations use. The frame loop moves it, so a test can play faster than real time
// and get the same fight again.
struct Clock {
    double gameTime = 0;      // seconds; stands still while a video covers the game
    double realTime = 0;      // seconds; goes on during a video
    float frameSeconds = 0;   // how much game time this frame added
    std::uint64_t frame = 0;  // counts from 1
};

const Clock& Now();

// For the frame loop.
void AdvanceClock(float gameSeconds, float realSeconds);
