#pragma once

#include <string_view>

#include "engine/drawing/draw_list.h"

// A drawing or a part of one, ready for the screen: a piece of a texture, and its place in the drawing. A
// picture that is sharp in every size has no texture itself, only its copies do.
struct Picture {
    TextureId texture = 0;
    Vec2 uvMin, uvMax;
    Rect box;         // in the units of its drawing, y pointing down; empty edges are cut off
    Rect drawing;     // the whole area of its drawing
    float scale = 1;  // pixels for each unit
    // For `Sharpen`: the index of its copies; 0 if this picture is drawn as it is.
    std::uint32_t sharpness = 0;

    bool IsEmpty() const { return box.size.x <= 0; }
};

// The picture "icons/coin" is the group with the id "coin" in icons.svg (art_files.h). It is turned into
// pixels when it is first needed. An unknown name gives an empty picture and one line in the log.
//
// Without a scale, the painter makes copies that are sharp at the size on the screen. Figures with many
// turning parts give a scale instead (pixels per unit of the drawing) and get only this one copy.
const Picture& FindPicture(std::string_view name, float scale = 0);
bool HasPicture(std::string_view name);

// Draws a picture from the text of a drawing instead of a file. An empty `group` means the whole drawing.
Picture DrawSvg(std::string_view svg, std::string_view group, float scale);

// A whole texture as a picture, one unit for each pixel.
Picture WholeTexture(TextureId texture);

// Returns the copy to use where a unit takes `scale` pixels. Use it immediately, as it may be freed later.
const Picture& Sharpen(const Picture& picture, float scale);
// Prepares a picture that may soon come into view: if it is large, another thread draws it, so that the game
// need not wait for it.
void DrawAhead(const Picture& picture, float scale);

// If the sharp copies take up more atlas pages than this, `KeepPictureBudget` tries to free the least visible
// page. Pictures in sight move to another page; the others are drawn again when needed. Call it between two
// frames.
constexpr std::size_t mostPicturePages = 4;  // 8 MB each
void KeepPictureBudget();
