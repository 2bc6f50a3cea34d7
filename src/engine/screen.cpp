#include "engine/screen.h"

#include "engine/drawing/glyphs.h"
#include "engine/drawing/pictures.h"
#include "engine/drawing/rasteriser.h"
#include "engine/drawing/textures.h"
#include "engine/drawing/visual.h"
#include "engine/interface/canvas.h"
#include "platform/window.h"

namespace {

void SendChangedTextures(Window& window) {
    for (TextureId id = 0; id < CountTextures(); ++id) {
        Texture& texture = GetTexture(id);
        if (texture.changedFrom >= texture.changedTo) continue;
        window.SendTexture(id, texture.image.width, texture.image.height, texture.image.pixels.data(),
                           texture.changedFrom, texture.changedTo);
        texture.changedFrom = texture.changedTo = 0;
    }
}

// Sends successive quads with the same texture and clip to the graphics card together.
void DrawWithGraphicsCard(const DrawList& list, Window& window) {
    SendChangedTextures(window);
    const Vec2 screen = list.clips[0].size;
    const Vec2 pixels = {static_cast<float>(window.GetWidth()) / screen.x,
                         static_cast<float>(window.GetHeight()) / screen.y};
    static std::vector<WindowVertex> vertices;  // both static to reuse their memory
    static std::vector<int> indices;
    for (std::size_t i = 0; i < list.quads.size(); ++i) {
        const Quad& quad = list.quads[i];
        const Color color = quad.color;
        const auto multiplied = [&](int channel) {
            return static_cast<std::uint8_t>((channel * color.a + 127) / 255);
        };
        const int first = static_cast<int>(vertices.size());
        for (const Vertex& corner : quad.corners) {
            vertices.push_back({corner.position.x * pixels.x, corner.position.y * pixels.y,
                                multiplied(color.r), multiplied(color.g), multiplied(color.b), color.a,
                                corner.uv.x, corner.uv.y});
        }
        for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);

        const Quad* next = i + 1 < list.quads.size() ? &list.quads[i + 1] : nullptr;
        if (next && next->texture == quad.texture && next->clip == quad.clip) continue;
        const Rect& clip = list.clips[quad.clip];
        const auto round = [](float value) { return static_cast<int>(std::lround(value)); };
        window.DrawTriangles(quad.texture, vertices, indices,
                             {round(clip.position.x * pixels.x), round(clip.position.y * pixels.y),
                              round(clip.size.x * pixels.x), round(clip.size.y * pixels.y)});
        vertices.clear();
        indices.clear();
    }
    window.Present();
}

}  // namespace

void DrawScreen(DrawList& list) {
    KeepPictureBudget();
    KeepLetterBudget();
    DrawWorld(list);
    DrawInterface(list);
}

void ShowInWindow(const DrawList& list, Window& window) {
    if (window.HasGraphicsCard()) return DrawWithGraphicsCard(list, window);
    static Bitmap shown;  // static to reuse its memory; every frame is drawn over all of it
    if (shown.width != window.GetWidth() || shown.height != window.GetHeight())
        shown = Bitmap(window.GetWidth(), window.GetHeight());
    Rasterize(list, shown);
    window.ShowPixels(shown.pixels.data(), shown.width, shown.height);
}

Bitmap DrawOffScreen(Vec2 size, float pixelsPerUnit, const std::function<void(DrawList&)>& draw) {
    DrawList list;
    // Draw twice: the first pass only finds out which sizes of the pictures are needed.
    for (int i = 0; i < 2; ++i) {
        list.Clear(size, pixelsPerUnit);
        draw(list);
    }
    Bitmap bitmap(static_cast<int>(std::lround(size.x * pixelsPerUnit)),
                  static_cast<int>(std::lround(size.y * pixelsPerUnit)));
    Rasterize(list, bitmap);
    return bitmap;
}
