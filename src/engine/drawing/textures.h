#pragma once

#include <functional>
#include <map>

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
// Each kind has pages of its own. All but the lasting ones can be given up: what is on them is made anew.
enum class AtlasKind { Lasting, SharpCopies, FixedCopies, Letters };
// Keeps a free pixel around the image. What is too large for sharing gets a texture of its own.
AtlasPlace AddToAtlas(Bitmap image, AtlasKind kind);

const std::vector<TextureId>& ListPages(AtlasKind kind);  // oldest first

// For each texture, the share of it that the last picture of the screen showed.
using SharesInSight = std::map<TextureId, float>;
// While there are more pages than `most`, frees the one with the least in sight. Before that, `vacate` must
// move or forget whatever has a place on it.
void GiveUpPage(AtlasKind kind, std::size_t most, const std::function<SharesInSight()>& measure,
                const std::function<void(TextureId page)>& vacate);
// Copies a piece of that page to another, which is far cheaper than drawing it anew, and tells its new place.
void MoveToOtherPage(AtlasKind kind, TextureId& texture, Vec2& uvMin, Vec2& uvMax);
