#pragma once

#include <functional>

class Window;

// What draws the pictures. With a graphics card, even an imitated one, showing a picture usually waits for
// the display by itself.
enum class Drawer { Card, ImitatedCard, Processor };

// Returns how many pictures a second to draw at most. `shown` is the display's rate, and `wanted` the
// player's choice, or 0.
double FindPictureRate(int shown, int wanted, Drawer drawer);

// Plays until the window is closed or the game quits. If `frames` is above 0, ends after that many frames,
// and prints how long they took.
void PlayInWindow(Window& window, const std::function<void(float seconds)>& playFrame, int frames);
