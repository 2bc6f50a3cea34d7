#pragma once

#include <string_view>

#include "engine/drawing/draw_list.h"

// A drawn thing, ready for the screen: a piece of a texture, and where it lay in the drawing it was cut from.
struct Picture {
    TextureId texture = 0;
    Vec2 uvMin, uvMax;
    Rect box;  // in the units of its drawing, y pointing down; empty edges are cut off
    Vec2 drawingSize;
};

// The picture "icons/coin" is the group with the id "coin" of art/icons.svg. It is drawn into an atlas when
// it is first asked for, at `scale` pixels for each unit. An unknown name gives an empty picture and one line
// in the log.
const Picture& FindPicture(std::string_view name, float scale = 1);
