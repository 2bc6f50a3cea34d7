#include "engine/drawing/textures.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <utility>

#include "engine/drawing/sharpness.h"
#include "platform/memory.h"

namespace {

constexpr int atlasWidth = 2048, atlasHeight = 1024;  // pixels
constexpr int longestShared = 700;                    // pixels; longer ones waste too much of an atlas
constexpr int largestShared = 200'000;                // pixels; a few larger ones would fill an atlas
constexpr float busyPage = 0.25f;  // with this share of its pictures in sight, a page is worth keeping
constexpr std::uint64_t paintingsBetweenReturns = 60;

// Freed pictures leave holes in the heap. This returns them to the system once enough has been freed, but not
// repeatedly while a new scene loads, because its pictures soon fill them again.
void ReturnHolesToTheSystem(std::size_t freedPixels) {
    static std::size_t freed = 0;
    static std::uint64_t nextReturn = 0;
    if ((freed += freedPixels) < atlasWidth * atlasHeight || CountPaintings() < nextReturn) return;
    nextReturn = CountPaintings() + paintingsBetweenReturns;
    freed = 0;
    ReturnFreedMemory();
}

// Never destroyed: pictures are kept in statics all over the game.
std::deque<Texture>& Textures() {
    static auto& textures = *new std::deque<Texture>;
    if (textures.empty()) {
        Bitmap white(1, 1);
        white.pixels[0] = 0xFFFFFFFF;
        textures.push_back({std::move(white), 0, 1});
    }
    return textures;
}

std::vector<TextureId> freeTextures;

// Pictures are placed side by side on shelves. Each shelf is as high as its first picture.
struct Shelf {
    TextureId texture;
    int y, height, filled;
};
struct Atlas {
    std::vector<TextureId> pages;
    std::vector<Shelf> shelves;
    int lastPageFilled = atlasHeight;
    std::map<TextureId, float> taken;  // the share of each page that pictures cover

    Shelf& FindShelf(int width, int height);
};
std::map<AtlasKind, Atlas> atlases;

Shelf& Atlas::FindShelf(int width, int height) {
    Shelf* best = nullptr;
    for (Shelf& shelf : shelves) {
        const bool fits = shelf.filled + width <= atlasWidth && height <= shelf.height;
        if (fits && shelf.height <= height + 4 + height / 4 && (!best || shelf.height < best->height))
            best = &shelf;
    }
    if (best) return *best;
    if (lastPageFilled + height > atlasHeight) {
        pages.push_back(AddTexture(Bitmap(atlasWidth, atlasHeight)));
        lastPageFilled = 1;
    }
    shelves.push_back({pages.back(), lastPageFilled, height, 1});
    lastPageFilled += height;
    return shelves.back();
}

// The rows of `pixels` begin `stride` apart.
AtlasPlace Place(AtlasKind kind, int width, int height, const std::uint32_t* pixels, int stride) {
    Shelf& shelf = atlases[kind].FindShelf(width + 1, height + 1);
    const AtlasPlace place = {shelf.texture, shelf.filled, shelf.y};
    shelf.filled += width + 1;
    atlases[kind].taken[shelf.texture] += static_cast<float>(width * height) / (atlasWidth * atlasHeight);
    Texture& atlas = GetTexture(shelf.texture);
    for (int y = 0; y < height; ++y)
        std::copy_n(pixels + y * stride, width, atlas.image.Row(place.y + y) + place.x);
    atlas.MarkChanged(place.y, place.y + height);
    return place;
}

}  // namespace

void Texture::MarkChanged(int from, int to) {
    const bool wasClean = changedFrom >= changedTo;
    changedFrom = wasClean ? from : std::min(changedFrom, from);
    changedTo = wasClean ? to : std::max(changedTo, to);
}

Texture& GetTexture(TextureId texture) { return Textures()[texture]; }
std::size_t CountTextures() { return Textures().size(); }

TextureId AddTexture(Bitmap image) {
    const int height = image.height;
    if (freeTextures.empty()) {
        Textures().push_back({std::move(image), 0, height});
        return static_cast<TextureId>(Textures().size() - 1);
    }
    const TextureId texture = freeTextures.back();
    freeTextures.pop_back();
    GetTexture(texture) = {std::move(image), 0, height};
    return texture;
}

void RemoveTexture(TextureId texture) {
    const std::size_t pixels = GetTexture(texture).image.pixels.size();
    GetTexture(texture) = {Bitmap(), 0, 1};  // marked as changed, so that the graphics card also frees it
    freeTextures.push_back(texture);
    ReturnHolesToTheSystem(pixels);
}

AtlasPlace AddToAtlas(Bitmap image, AtlasKind kind) {
    if (std::max(image.width, image.height) > longestShared || image.width * image.height > largestShared)
        return {AddTexture(std::move(image)), 0, 0};
    return Place(kind, image.width, image.height, image.pixels.data(), image.width);
}

const std::vector<TextureId>& ListPages(AtlasKind kind) { return atlases[kind].pages; }

void GiveUpPage(AtlasKind kind, std::size_t most, const std::function<SharesInSight()>& measure,
                const std::function<void(TextureId page)>& vacate) {
    Atlas& atlas = atlases[kind];
    if (atlas.pages.size() <= most) return;
    SharesInSight inSight = measure();
    // Compare with what the page holds, not with its size: a few tall pictures can fill a page, and moving
    // them would only fill another.
    const auto need = [&](TextureId page) { return inSight[page] / atlas.taken[page]; };
    // Skip the newest page, which is still being filled.
    const TextureId page = *std::ranges::min_element(atlas.pages.begin(), atlas.pages.end() - 1, {}, need);
    if (need(page) > busyPage) return;
    atlas.taken.erase(page);
    std::erase(atlas.pages, page);
    std::erase_if(atlas.shelves, [page](const Shelf& shelf) { return shelf.texture == page; });
    vacate(page);
    RemoveTexture(page);
}

void MoveToOtherPage(AtlasKind kind, TextureId& texture, Vec2& uvMin, Vec2& uvMax) {
    const auto toPixel = [](float uv, int length) { return static_cast<int>(std::lround(uv * length)); };
    const auto toUv = [](int x, int y) -> Vec2 {
        return {static_cast<float>(x) / atlasWidth, static_cast<float>(y) / atlasHeight};
    };
    const int left = toPixel(uvMin.x, atlasWidth), width = toPixel(uvMax.x, atlasWidth) - left;
    const int top = toPixel(uvMin.y, atlasHeight), height = toPixel(uvMax.y, atlasHeight) - top;
    const Bitmap& page = GetTexture(texture).image;
    const AtlasPlace place = Place(kind, width, height, page.Row(top) + left, page.width);
    texture = place.texture;
    uvMin = toUv(place.x, place.y);
    uvMax = toUv(place.x + width, place.y + height);
}
