#pragma once

#include <functional>

class Window;

// Whether showing a picture waits for the display by itself, as most graphics cards do.
enum class PresentWaits { No, Yes };

// How many pictures a second are drawn at most. `shown`: by the display; `wanted`: by the player, or 0.
double FindPictureRate(int shown, int wanted, PresentWaits waits);

// Plays until the player closes the window. With `frames` over 0 it ends after so many, and prints how long
// they took.
void PlayInWindow(Window& window, const std::function<void(float seconds)>& playFrame, int frames);
