#include "engine/drawing/painter.h"

#include <algorithm>

#include "engine/drawing/rasteriser.h"
#include "engine/drawing/sharpness.h"
#include "engine/drawing/text.h"
#include "engine/drawing/textures.h"

namespace {

constexpr Color ink = Color::Hex(0x1E1A2B);
constexpr float exactSize = 0.004f;        // relative: copies this close in size are drawn pixel by pixel
constexpr float exactLetterSize = 0.126f;  // pixels: letters at rest have sizes in steps of 0.25

std::array<Vec2, 4> CornersOf(const Rect& area) {
    const Vec2 end = area.End();
    return {area.position, Vec2{end.x, area.position.y}, end, Vec2{area.position.x, end.y}};
}

bool IsUpright(const Affine& transform) {
    return transform.xy == 0 && transform.yx == 0 && transform.xx > 0 && transform.yy > 0;
}

// Whether the transform scales width and height equally.
bool KeepsShapes(const Affine& transform) {
    return std::abs(transform.xx - transform.yy) <= transform.xx * exactSize;
}

Affine Stretch(const Rect& from, const Rect& to) {
    const float x = to.size.x / from.size.x, y = to.size.y / from.size.y;
    return {x, 0, 0, y, to.position.x - from.position.x * x, to.position.y - from.position.y * y};
}

// How a frame is cut along one axis: a corner, one stretched pixel from the middle, and the other corner.
struct FrameCut {
    float place[4], uv[4];

    float FindMiddleUv(float texel) const { return (std::floor((uv[1] + uv[2]) / 2 / texel) + 0.5f) * texel; }
};

FrameCut CutFrame(const Picture& picture, const Picture& copy, Rect target, float corner, float scale,
                  float Vec2::* axis) {
    const float first = picture.drawing.position.*axis, last = first + picture.drawing.size.*axis;
    const float boxBegin = copy.box.position.*axis, boxEnd = boxBegin + copy.box.size.*axis;
    const float begin = target.position.*axis, end = begin + target.size.*axis;
    const auto toUv = [&](float unit) {
        const float part = (unit - boxBegin) / (boxEnd - boxBegin);
        return copy.uvMin.*axis + (copy.uvMax.*axis - copy.uvMin.*axis) * part;
    };
    return {{begin + (boxBegin - first) * scale, begin + corner * scale, end - corner * scale,
             end + (boxEnd - last) * scale},
            {toUv(boxBegin), toUv(first + corner), toUv(last - corner), toUv(boxEnd)}};
}

struct PlacedLetter {
    const Glyph* glyph;
    Vec2 pen;
    float pixel;   // the size of one of the glyph's pixels
    bool upright;  // whether `pen` is already a place on the screen
    Color color;
};

// Whether letters made for a size of `pixels` can be drawn at the size `wanted` without stretching.
bool IsAtRest(const Affine& transform, float pixels, float wanted) {
    return IsUpright(transform) && KeepsShapes(transform) && std::abs(pixels - wanted) <= exactLetterSize;
}

// Places a letter of a text that turns or grows. It is stretched from a copy of `size` pixels.
PlacedLetter PlaceFreely(const TextPiece& piece, const TextStyle& style, float size, Vec2 pen) {
    const Glyph& glyph = FindGlyph(*piece.letter, size, style.outline, 0);
    return {.glyph = &glyph, .pen = pen, .pixel = piece.size / size, .upright = false, .color = piece.color};
}

// Places a letter of a text at rest: on a whole pixel vertically, and on a quarter of a pixel horizontally.
// Letters have a copy for each quarter.
PlacedLetter PlaceOnPixels(const TextPiece& piece, const TextStyle& style, float size, Vec2 penOnScreen,
                           float pixelsPerUnit) {
    const Vec2 exact = penOnScreen * pixelsPerUnit;
    const int quarters = static_cast<int>(std::lround(exact.x * 4));
    const int shift = (quarters % 4 + 4) % 4;
    const Vec2 whole = {static_cast<float>((quarters - shift) / 4), std::round(exact.y)};
    const Glyph& glyph = FindGlyph(*piece.letter, size, style.outline, shift);
    const float pixel = 1 / pixelsPerUnit;
    return {.glyph = &glyph, .pen = whole * pixel, .pixel = pixel, .upright = true, .color = piece.color};
}

// All letters of a half-transparent text as one picture, which is kept while it is in sight.
struct FadedText {
    std::vector<Quad> letters;
    TextureId texture;
    std::uint64_t lastPainting;
};
std::vector<FadedText> fadedTexts;

TextureId PutTogether(std::vector<Quad> letters, Vec2 size) {
    auto text = std::ranges::find(fadedTexts, letters, &FadedText::letters);
    if (text == fadedTexts.end()) {
        DrawList list;
        list.Clear(size);
        list.quads = letters;
        Bitmap image(static_cast<int>(size.x), static_cast<int>(size.y));
        Rasterize(list, image);
        text = fadedTexts.insert(text, {std::move(letters), AddTexture(std::move(image)), 0});
    }
    text->lastPainting = CountPaintings();
    return text->texture;
}

void ForgetFadedTexts() {
    std::erase_if(fadedTexts, [](const FadedText& text) {
        const bool isGone = text.lastPainting + 1 < CountPaintings();
        if (isGone) RemoveTexture(text.texture);
        return isGone;
    });
}

// Converts the letters' corners to pixels, counted from the corner of the smallest image that holds them all.
// Returns the area of that image.
Rect MoveIntoPixels(std::vector<Quad>& letters, const Affine& toPixels) {
    // Steps per pixel. Corners are rounded to these, so that the same text has the same numbers everywhere.
    constexpr float steps = 16;
    Vec2 begin = {1e9f, 1e9f}, end = begin * -1;
    for (Quad& letter : letters) {
        letter.clip = 0;
        for (Vertex& corner : letter.corners) {
            const Vec2 place = toPixels * corner.position * steps;
            corner.position = Vec2{std::round(place.x), std::round(place.y)} * (1 / steps);
            begin = Least(begin, corner.position);
            end = Greatest(end, corner.position);
        }
    }
    begin = {std::floor(begin.x), std::floor(begin.y)};
    for (Quad& letter : letters) {
        for (Vertex& corner : letter.corners) corner.position = corner.position - begin;
    }
    return {begin, {std::ceil(end.x) - begin.x, std::ceil(end.y) - begin.y}};
}

}  // namespace

Painter::Painter(DrawList& list) : list(list) {
    if (!list.quads.empty()) return;
    BeginPainting();
    ForgetFadedTexts();
}

float Painter::PixelsAcross(const Affine& toScreen) const {
    const float across = Vec2{toScreen.xx, toScreen.yx}.Length(),
                down = Vec2{toScreen.xy, toScreen.yy}.Length();
    return std::max(across, down) * list.pixelsPerUnit;
}

bool Painter::IsSeen(const Affine& toScreen, const Rect& area) const {
    Vec2 min = {1e9f, 1e9f}, max = {-1e9f, -1e9f};
    for (const Vec2 corner : CornersOf(area)) {
        const Vec2 place = toScreen * corner;
        min = Least(min, place);
        max = Greatest(max, place);
    }
    const Rect& clip = list.clips[clips.back()];
    const Vec2 end = clip.End();
    return max.x >= clip.position.x && max.y >= clip.position.y && min.x <= end.x && min.y <= end.y;
}

Vec2 Painter::Snap(Vec2 screen) const {
    return {std::round(screen.x * list.pixelsPerUnit) / list.pixelsPerUnit,
            std::round(screen.y * list.pixelsPerUnit) / list.pixelsPerUnit};
}

void Painter::Add(TextureId texture, const Corners& corners, Color color) {
    Color seen = color * tint;
    seen.a = static_cast<std::uint8_t>(static_cast<float>(seen.a) * std::clamp(alpha, 0.0f, 1.0f) + 0.5f);
    if (seen.a == 0) return;
    const Vec2 min = corners.uvMin, max = corners.uvMax;
    list.quads.push_back({texture,
                          {Vertex{corners.positions[0], min}, Vertex{corners.positions[1], {max.x, min.y}},
                           Vertex{corners.positions[2], max}, Vertex{corners.positions[3], {min.x, max.y}}},
                          seen,
                          clips.back()});
}

void Painter::DrawIn(const Picture& picture, const Affine& drawingToScreen, Color color) {
    if (picture.IsEmpty()) return;
    const float pixels = PixelsAcross(drawingToScreen);
    if (!IsSeen(drawingToScreen, picture.box)) return DrawAhead(picture, pixels / passingZoom);
    const Picture& copy = Sharpen(picture, pixels / passingZoom);
    Corners corners = {CornersOf(copy.box), copy.uvMin, copy.uvMax};
    for (Vec2& corner : corners.positions) corner = drawingToScreen * corner;
    if (IsUpright(drawingToScreen) && KeepsShapes(drawingToScreen) &&
        std::abs(copy.scale - pixels) <= pixels * exactSize) {
        corners.positions =
            CornersOf({Snap(corners.positions[0]), copy.box.size * (copy.scale / list.pixelsPerUnit)});
    }
    Add(copy.texture, corners, color);
}

void Painter::Draw(const Picture& picture, Color color) { DrawIn(picture, transform, color); }

void Painter::Draw(const Picture& picture, Rect target, Color color) {
    if (!picture.IsEmpty()) DrawIn(picture, transform * Stretch(picture.drawing, target), color);
}

void Painter::DrawBetween(const Picture& picture, const std::array<Vec2, 4>& corners, Color color) {
    if (picture.IsEmpty()) return;
    const float side = std::max((corners[1] - corners[0]).Length(), (corners[3] - corners[0]).Length());
    const float scale = side / std::max(picture.box.size.x, picture.box.size.y);
    const Picture& copy = Sharpen(picture, GetPixelsPerUnit() * scale);
    Corners moved = {corners, copy.uvMin, copy.uvMax};
    for (Vec2& corner : moved.positions) corner = transform * corner;
    Add(copy.texture, moved, color);
}

void Painter::DrawFrame(const Picture& picture, Rect target, Color color, float corner, float cornerScale) {
    if (picture.IsEmpty()) return;
    const float room = std::min(target.size.x, target.size.y) / 2;
    const float scale = std::min(cornerScale, room / corner);
    const Picture& copy = Sharpen(picture, GetPixelsPerUnit() * scale);
    const Bitmap& image = GetTexture(copy.texture).image;
    const Vec2 texel = {1 / static_cast<float>(image.width), 1 / static_cast<float>(image.height)};

    const FrameCut across = CutFrame(picture, copy, target, corner, scale, &Vec2::x);
    const FrameCut down = CutFrame(picture, copy, target, corner, scale, &Vec2::y);
    const Vec2 middleUv = {across.FindMiddleUv(texel.x), down.FindMiddleUv(texel.y)};
    for (int y = 0; y < 3; ++y) {
        for (int x = 0; x < 3; ++x) {
            Corners corners = {
                CornersOf({{across.place[x], down.place[y]},
                           {across.place[x + 1] - across.place[x], down.place[y + 1] - down.place[y]}}),
                {x == 1 ? middleUv.x : across.uv[x], y == 1 ? middleUv.y : down.uv[y]},
                {x == 1 ? middleUv.x : across.uv[x + 1], y == 1 ? middleUv.y : down.uv[y + 1]}};
            for (Vec2& position : corners.positions) {
                position = transform * position;
                if (IsUpright(transform)) position = Snap(position);
            }
            Add(copy.texture, corners, color);
        }
    }
}

void Painter::Fill(Rect target, Color color) {
    Corners corners = {CornersOf(target), {0.5f, 0.5f}, {0.5f, 0.5f}};
    for (Vec2& corner : corners.positions) corner = transform * corner;
    // Nothing behind a filled screen has to be drawn.
    const Vec2 from = corners.positions[0], to = corners.positions[2], screen = list.clips[0].size;
    const bool coversAll = clips.back() == 0 && IsUpright(transform) && from.x <= 0 && from.y <= 0 &&
                           to.x >= screen.x && to.y >= screen.y;
    if (coversAll && alpha >= 1 && (color * tint).a == 255) list.quads.clear();
    Add(0, corners, color);
}

void Painter::DrawGlyph(const GlyphImage& image, Vec2 pen, float pixel, bool upright, Color color) {
    if (image.box.size.x <= 0) return;
    Corners corners = {CornersOf({image.box.position * pixel + pen, image.box.size * pixel}), image.uvMin,
                       image.uvMax};
    if (!upright) {
        for (Vec2& corner : corners.positions) corner = transform * corner;
    }
    Add(image.texture, corners, color);
}

// Draws the text as one picture. Letter by letter, the outlines would show through the letters, and would be
// darker where two of them overlap.
void Painter::WriteFaded(std::string_view text, Vec2 position, TextStyle style, Align align) {
    // Skip a text that is turned edge-on, like a card that turns over: nobody sees it, and its picture could
    // not be made.
    constexpr float thinnestSeen = 0.1f;  // pixels
    const float wanted = style.size * PixelsAcross(transform), side = style.size * list.pixelsPerUnit;
    if (std::abs(transform.Determinant()) * side * side <= thinnestSeen * wanted) return;

    Painter whole = *this;
    whole.alpha = 1;
    whole.tint.a = 255;
    const Color veil = {255, 255, 255, (style.color * tint).a};
    style.color.a = 255;
    const std::size_t first = list.quads.size();
    whole.Write(text, position, style, align);
    std::vector<Quad> letters(list.quads.begin() + static_cast<std::ptrdiff_t>(first), list.quads.end());
    list.quads.resize(first);

    // While the text grows, shrinks or turns, its picture is made in one of the few sizes that letters are
    // stored in. That way, consecutive frames can share it.
    const float pixels = ChooseGlyphSize(style.font, wanted);
    const bool isAtRest = IsAtRest(transform, pixels, wanted);
    const float scale = isAtRest ? list.pixelsPerUnit : pixels / style.size;
    const Affine toPixels = Affine::From({}, 0, {scale, scale}) * (isAtRest ? Affine() : transform.Inverse());
    const Rect image = MoveIntoPixels(letters, toPixels);
    if (image.size.x <= 0 || image.size.y <= 0) return;
    Corners corners = {CornersOf(image), {0, 0}, {1, 1}};
    for (Vec2& corner : corners.positions) corner = toPixels.Inverse() * corner;
    whole.tint = {};
    whole.alpha = alpha;
    whole.Add(PutTogether(std::move(letters), image.size), corners, veil);
}

void Painter::Write(std::string_view text, Vec2 position, const TextStyle& style, Align align) {
    const int opacity = (style.color * tint).a;
    if (opacity == 0 || alpha <= 0) return;
    if (opacity < 255 || alpha < 1) return WriteFaded(text, position, style, align);

    static std::vector<PlacedLetter> placed;  // static to reuse its memory
    placed.clear();

    const float pixelsPerUnit = PixelsAcross(transform);
    if (pixelsPerUnit <= 0) return;
    for (const TextLine& line : LayOutText(text, style)) {
        const float left = align == Align::Left ? 0 : align == Align::Center ? line.width / 2 : line.width;
        const Vec2 begin = {position.x - left, position.y};
        position.y += LineHeight(style);
        const float size = style.size;
        if (!IsSeen(transform, {begin - Vec2{size, 2 * size}, {line.width + 2 * size, 3 * size}})) continue;
        float chosenFor = 0, pixels = 0;  // reused while the size stays the same, as in most lines
        for (const TextPiece& piece : line.pieces) {
            const Vec2 pen = {begin.x + piece.x, begin.y};
            if (piece.picture) {
                const float side = piece.size * pictureInTextHeight;
                // Centre the picture on the line's capitals, whatever its own size.
                const float middle = CapitalHeight(style) / 2;
                Draw(*piece.picture, {{pen.x, pen.y - middle - side / 2}, {side, side}},
                     Color().WithAlpha(static_cast<float>(piece.color.a) / 255));
                continue;
            }
            const float wanted = piece.size * pixelsPerUnit;
            if (wanted != chosenFor) pixels = ChooseGlyphSize(style.font, wanted);
            chosenFor = wanted;
            placed.push_back(IsAtRest(transform, pixels, wanted)
                                 ? PlaceOnPixels(piece, style, pixels, transform * pen, list.pixelsPerUnit)
                                 : PlaceFreely(piece, style, pixels, pen));
        }
    }
    // All outlines first, or each would cover a part of the letter before it.
    for (const PlacedLetter& letter : placed) {
        DrawGlyph(letter.glyph->ink, letter.pen, letter.pixel, letter.upright,
                  ink.WithAlpha(static_cast<float>(letter.color.a) / 255));
    }
    for (const PlacedLetter& letter : placed) {
        DrawGlyph(letter.glyph->fill, letter.pen, letter.pixel, letter.upright, letter.color);
    }
}

void Painter::PushClip(Rect area) {
    // If the transform mirrors, the corners change places.
    const Vec2 one = Snap(transform * area.position), other = Snap(transform * area.End());
    const Vec2 corner = Least(one, other);
    const Rect outer = list.clips[clips.back()];
    list.clips.push_back(outer.Overlap({corner, Greatest(one, other) - corner}));
    clips.push_back(static_cast<std::uint32_t>(list.clips.size() - 1));
}

void Painter::PopClip() {
    if (clips.size() > 1) clips.pop_back();
}
