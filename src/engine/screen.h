#pragma once

#include <functional>

#include "engine/drawing/bitmap.h"
#include "engine/drawing/draw_list.h"

class Window;

// Draws everything that the player sees: the world through its camera, and the interface over it.
void DrawScreen(DrawList& list);

// Shows the list in the window, using the graphics card if there is one.
void ShowInWindow(const DrawList& list, Window& window);

// Draws a picture of `size` units without a window, on a transparent background. For portraits, and for
// pictures in tests.
Bitmap DrawOffScreen(Vec2 size, float pixelsPerUnit, const std::function<void(DrawList&)>& draw);
// A picture of the screen as the player sees it now.
inline Bitmap TakePicture(Vec2 screenSize, float pixelsPerUnit = 1) {
    return DrawOffScreen(screenSize, pixelsPerUnit, DrawScreen);
}
