#include <SDL2/SDL.h>

#include <algorithm>

#include "bench.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/rasteriser.h"
#include "engine/drawing/textures.h"

// Drawing a battle without a graphics card: many sprites and turned limbs on a screen of 1080 x 1920.

namespace {

constexpr int width = 1080, height = 1920;
constexpr int side = 64;  // width and height of a sprite in pixels
constexpr int count = 600;

Vec2 PlaceOf(int i) {
    return {static_cast<float>(i * 97 % (width - 90) + 10), static_cast<float>(i * 61 % (height - 90) + 10)};
}
float AngleOf(int i) { return static_cast<float>(i * 7 % 360); }

// Copies the picture for SDL, in the format in which SDL_image loads pictures.
SDL_Surface* MakeSurface(const Picture& picture) {
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, side, side, 32, SDL_PIXELFORMAT_RGBA32);
    const Bitmap& atlas = GetTexture(picture.texture).image;
    const int left = static_cast<int>(std::lround(picture.uvMin.x * static_cast<float>(atlas.width)));
    const int top = static_cast<int>(std::lround(picture.uvMin.y * static_cast<float>(atlas.height)));
    for (int y = 0; y < side; ++y) {
        for (int x = 0; x < side; ++x) {
            const Color color = ToColor(atlas.Row(top + y)[left + x]);
            static_cast<std::uint32_t*>(surface->pixels)[y * surface->pitch / 4 + x] =
                SDL_MapRGBA(surface->format, color.r, color.g, color.b, color.a);
        }
    }
    SDL_SetSurfaceBlendMode(surface, SDL_BLENDMODE_BLEND);
    return surface;
}

// Makes a disc with soft edges that fills its whole box, as most sprites nearly do.
Picture MakeSprite() {
    Bitmap bitmap(side, side);
    for (int y = 0; y < side; ++y) {
        for (int x = 0; x < side; ++x) {
            const Vec2 fromMiddle = {static_cast<float>(x) - 31.5f, static_cast<float>(y) - 31.5f};
            const float alpha = std::clamp(31 - fromMiddle.Length(), 0.0f, 1.0f);
            bitmap.Row(y)[x] = ToPixel(Color::Hex(0x7BDB3F + x * 2).WithAlpha(alpha));
        }
    }
    return WholeTexture(AddTexture(std::move(bitmap)));
}

const Benchmark drawing([] {
    const Picture picture = MakeSprite();
    SDL_Surface* sprite = MakeSurface(picture);
    SDL_Surface* screen = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888);
    Bitmap bitmap(width, height);
    const Rect box = {{0, 0}, {side, side}};

    DrawList upright, turned;
    for (DrawList* list : {&upright, &turned}) {
        list->Clear({width, height});
        Painter painter(*list);
        for (int i = 0; i < count; ++i) {
            painter.transform = Affine::From(PlaceOf(i), list == &turned ? AngleOf(i) : 0, {1, 1});
            painter.Draw(picture, box);
        }
    }
    Compare({.name = "600 sprites, against SDL_BlitSurface",
             .goal = Comparison::Goal::TimesFaster,
             .wanted = 2.5,
             .ours = [&] { Rasterize(upright, bitmap); },
             .baseline =
                 [&] {
                     for (int i = 0; i < count; ++i) {
                         const Vec2 place = PlaceOf(i);
                         SDL_Rect target = {static_cast<int>(place.x), static_cast<int>(place.y), side, side};
                         SDL_BlitSurface(sprite, nullptr, screen, &target);
                     }
                 }});

    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(screen);
    SDL_Texture* texture = SDL_CreateTextureFromSurface(renderer, sprite);
    Compare({.name = "600 turned parts, against SDL_RenderGeometry without a card",
             .goal = Comparison::Goal::TimesFaster,
             .wanted = 5,
             .ours = [&] { Rasterize(turned, bitmap); },
             .baseline =
                 [&] {
                     constexpr int corners[] = {0, 1, 2, 0, 2, 3};
                     for (const Quad& quad : turned.quads) {
                         SDL_Vertex vertices[4];
                         for (int i = 0; i < 4; ++i) {
                             const Vertex& corner = quad.corners[i];
                             vertices[i] = {{corner.position.x, corner.position.y},
                                            {255, 255, 255, 255},
                                            {corner.uv.x, corner.uv.y}};
                         }
                         SDL_RenderGeometry(renderer, texture, vertices, 4, corners, 6);
                     }
                     SDL_RenderFlush(renderer);
                 }});
    SDL_DestroyTexture(texture);
    SDL_DestroyRenderer(renderer);
    SDL_FreeSurface(screen);
    SDL_FreeSurface(sprite);
});

}  // namespace
