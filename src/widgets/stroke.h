#pragma once

#include "engine/drawing/painter.h"

// A straight line with round ends, for drawables of the interface.
void DrawStroke(Painter& painter, Vec2 from, Vec2 to, float width, Color color);
