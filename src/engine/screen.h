#pragma once

#include <functional>

#include "engine/drawing/bitmap.h"
#include "engine/drawing/draw_list.h"

class Window;

// Everything the player sees: the world through its camera, and the interface over it.
void DrawScreen(DrawList& list);

// Shows the list in the window, with the graphics card where there is one.
void ShowInWindow(const DrawList& list, Window& window);

// Draws something `size` units large without a window, on a transparent ground: portraits, pictures for
// tests.
Bitmap DrawOffScreen(Vec2 size, float pixelsPerUnit, const std::function<void(DrawList&)>& draw);
// The screen as the player has it now.
inline Bitmap TakePicture(Vec2 screenSize, float pixelsPerUnit = 1) {
    return DrawOffScreen(screenSize, pixelsPerUnit, DrawScreen);
}
