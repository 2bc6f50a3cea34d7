#pragma once

#include <functional>

class Window;

// Plays until the player closes the window. With `frames` over 0 it ends after so many, and prints how long
// they took.
void PlayInWindow(Window& window, const std::function<void(float seconds)>& playFrame, int frames);
