#pragma once

#include "engine/drawing/painter.h"

// Draws a straight line with round ends, for parts of the interface.
void DrawStroke(Painter& painter, Vec2 from, Vec2 to, float width, Color color);
