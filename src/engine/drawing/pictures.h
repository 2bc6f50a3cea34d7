#pragma once

#include <string_view>

#include "engine/drawing/draw_list.h"

// A drawn thing, ready for the screen: a piece of a texture, and where it lay in the drawing it was cut from.
// One that is sharp in every size has no texture itself, only its copies do.
struct Picture {
    TextureId texture = 0;
    Vec2 uvMin, uvMax;
    Rect box;                     // in the units of its drawing, y pointing down; empty edges are cut off
    Rect drawing;                 // the whole area it was drawn in
    float scale = 1;              // pixels for each unit
    std::uint32_t sharpness = 0;  // names its copies of other sizes; 0 when there is only this one

    bool IsEmpty() const { return box.size.x <= 0; }
};

// The picture "icons/coin" is the group with the id "coin" of icons.svg (art_files.h), put into an atlas when
// it is first asked for. An unknown name gives an empty picture and one line in the log.
//
// Without a scale the painter always takes a copy that is sharp at the size on the screen. Figures with many
// turning parts give a scale instead (pixels for each unit of the drawing) and get this one copy.
const Picture& FindPicture(std::string_view name, float scale = 0);
bool HasPicture(std::string_view name);

// The same for a drawing that is no file. `group` may be empty: the whole drawing.
Picture DrawSvg(std::string_view svg, std::string_view group, float scale);

// A whole texture as a picture, one unit for each pixel.
Picture WholeTexture(TextureId texture);

// For the painter: the copy to use where a unit takes `scale` pixels. Use it at once, it may be freed later.
const Picture& Sharpen(const Picture& picture, float scale);
// The same for what may soon come into view: another thread draws what is large, so that the game never
// waits.
void DrawAhead(const Picture& picture, float scale);

// Between two frames: while the sharp copies take more atlas pages than this, the page with the least in
// sight is given up. What is in sight moves to another; the rest is drawn anew when needed.
constexpr std::size_t mostPicturePages = 4;  // 8 MB each
void KeepPictureBudget();
