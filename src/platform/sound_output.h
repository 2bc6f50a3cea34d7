#pragma once

#include <functional>
#include <span>

constexpr int sampleRate = 44100;  // for every sound in the game

// Opens the loudspeakers. From then on, `fill` is called on its own thread to fill in the next samples (left,
// right, left ...). Returns false if there are no loudspeakers; the game then stays silent.
bool OpenSoundOutput(std::function<void(std::span<float>)> fill);
// Reopens the loudspeakers if the system's sound has stopped, as it does when the sound server restarts.
void MendSoundOutput();
void CloseSoundOutput();
