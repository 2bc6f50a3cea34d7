#pragma once

#include <functional>
#include <map>

#include "engine/drawing/bitmap.h"
#include "engine/drawing/draw_list.h"

// The picture that belongs to a TextureId. Rows that have changed are sent to the graphics card.
struct Texture {
    Bitmap image;
    int changedFrom = 0, changedTo = 0;  // rows

    void MarkChanged(int from, int to);
};

Texture& GetTexture(TextureId texture);
std::size_t CountTextures();

// Adds a texture for this image alone.
TextureId AddTexture(Bitmap image);
// Frees the texture. A later one gets its number.
void RemoveTexture(TextureId texture);

// A place in one of the textures that many small pictures share, so that they are drawn in one go.
struct AtlasPlace {
    TextureId texture = 0;
    int x = 0, y = 0;
};
// Each kind has its own pages. All except the lasting ones can be freed, because their pictures can be made
// again.
enum class AtlasKind { Lasting, SharpCopies, FixedCopies, Letters };
// Keeps a free pixel around the image. An image that is too large to share a texture gets one of its own.
AtlasPlace AddToAtlas(Bitmap image, AtlasKind kind);

const std::vector<TextureId>& ListPages(AtlasKind kind);  // oldest first

// For each texture, the share of it that the last frame showed.
using SharesInSight = std::map<TextureId, float>;
// If there are more pages than `most`, frees the least visible one, unless too much of it is in sight. Before
// that, `vacate` must move or forget every picture on the page.
void GiveUpPage(AtlasKind kind, std::size_t most, const std::function<SharesInSight()>& measure,
                const std::function<void(TextureId page)>& vacate);
// Copies a picture from its page to another, which is far cheaper than drawing it again, and updates the
// arguments to its new place.
void MoveToOtherPage(AtlasKind kind, TextureId& texture, Vec2& uvMin, Vec2& uvMax);
