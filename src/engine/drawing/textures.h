#pragma once

#include "engine/drawing/bitmap.h"
#include "engine/drawing/draw_list.h"

// What stands behind a TextureId. The GPU back end sends rows that changed to the graphics card.
struct Texture {
    Bitmap image;
    int changedFrom = 0, changedTo = 0;  // rows

    void MarkChanged(int from, int to);
};

Texture& GetTexture(TextureId texture);
std::size_t CountTextures();

// A texture of its own, for pictures made by the game: gradients, portraits.
TextureId AddTexture(Bitmap image);
// Frees it; a later texture gets its number.
void RemoveTexture(TextureId texture);

// A place in one of the textures that many small pictures share, so that they are drawn in one go.
struct AtlasPlace {
    TextureId texture = 0;
    int x = 0, y = 0;
};
// Passing pictures have pages of their own, which can be given up. Lasting ones are never asked for again.
enum class Stay { Lasting, Passing };
// Keeps a free pixel around the image. What is too large for sharing gets a texture of its own.
AtlasPlace AddToAtlas(Bitmap image, Stay stay = Stay::Lasting);

const std::vector<TextureId>& ListPassingPages();  // oldest first
// Whoever has a place on it must have forgotten that.
void RemovePassingPage(TextureId page);
