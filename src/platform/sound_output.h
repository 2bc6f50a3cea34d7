#pragma once

#include <functional>
#include <span>

constexpr int sampleRate = 44100;  // of every sound in the game

// Opens the loudspeakers. From then on `fill` is asked for the next samples (left, right, left ...) on a
// thread of its own. Without loudspeakers this answers false and the game stays silent.
bool OpenSoundOutput(std::function<void(std::span<float>)> fill);
// Opens them again if the system's sound has broken off, as it does when its server starts anew.
void MendSoundOutput();
void CloseSoundOutput();
