#pragma once

#include <functional>

class Window;

// Whether showing a picture waits for the display by itself, as most graphics cards do.
enum class PresentWaits { No, Yes };

// Returns how many pictures a second to draw at most. `shown` is the display's rate, and `wanted` the
// player's choice, or 0.
double FindPictureRate(int shown, int wanted, PresentWaits waits);

// Plays until the player closes the window. If `frames` is above 0, ends after that many frames, and prints
// how long they took.
void PlayInWindow(Window& window, const std::function<void(float seconds)>& playFrame, int frames);
