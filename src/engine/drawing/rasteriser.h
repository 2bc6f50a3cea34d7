#pragma once

#include "engine/drawing/bitmap.h"
#include "engine/drawing/draw_list.h"

// Draws the list over the whole of `target`, without a window or a graphics card. The picture is the same for
// any number of threads.
void Rasterize(const DrawList& list, Bitmap& target);

void SetDrawingThreads(int count);
