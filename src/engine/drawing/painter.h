#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/pictures.h"

enum class Font { Normal, Narrow };

// How a line of text looks. Every text has an ink outline and a small drop.
struct TextStyle {
    float size = 36;
    Color color = {255, 255, 255, 255};
    Font font = Font::Normal;
    float outline = 1;  // 0 without
};

enum class Align { Left, Center, Right };

// Puts things on the frame's list, back to front. Everything it draws is moved by `transform` first. One
// painter draws the whole screen once.
class Painter {
public:
    explicit Painter(DrawList& list);

    Affine transform;  // to screen units
    float alpha = 1;   // of all that is drawn
    Color tint;        // multiplies all that is drawn
    // The part of `transform` that passes: a window grows as it opens. Pictures are made for the size without
    // it.
    float passingZoom = 1;

    // In its own box, as it lay in its drawing.
    void Draw(const Picture& picture, Color color = {});
    // The whole drawing, with its empty edges, stretched over `target`: icons keep their size among each
    // other.
    void Draw(const Picture& picture, Rect target, Color color = {});
    // Stretched between any four corners, in the order top left, top right, bottom right, bottom left.
    // Without the drawing's empty edges.
    void DrawBetween(const Picture& picture, const std::array<Vec2, 4>& corners, Color color = {});
    // The corners keep their size, what lies between them is filled up with the pixels in the middle.
    // `corner` in units of the drawing. Corners shrink where `target` is too small for them.
    void DrawFrame(const Picture& picture, Rect target, Color color, float corner, float cornerScale = 1);
    void Fill(Rect target, Color color);
    // `position` is on the base line. Understands <color=#RRGGBB>, <color=yellow>, <size=50>, <sprite=0>,
    // <sprite=icons/gem>, <br> and line breaks, also when tags are not closed; `PlainText` shows a text as it
    // stands.
    void Write(std::string_view text, Vec2 position, const TextStyle& style, Align align = Align::Left);

    void PushClip(Rect area);  // in local units; must stay upright on the screen
    void PopClip();
    // What of the screen can be drawn on now, in screen units.
    const Rect& GetClip() const { return list.clips[clips.back()]; }

    // How large a local unit is on the window or image, once the zoom has passed.
    float GetPixelsPerUnit() const { return PixelsAcross(transform) / passingZoom; }
    Vec2 Snap(Vec2 screen) const;  // to the nearest whole pixel

private:
    struct Corners {
        std::array<Vec2, 4> positions;  // on the screen
        Vec2 uvMin, uvMax;
    };
    void Add(TextureId texture, const Corners& corners, Color color);
    void DrawIn(const Picture& picture, const Affine& drawingToScreen, Color color);
    float PixelsAcross(const Affine& toScreen) const;             // of one unit
    bool IsSeen(const Affine& toScreen, const Rect& area) const;  // any of it, within the clip
    void WriteFaded(std::string_view text, Vec2 position, TextStyle style, Align align);
    void DrawGlyph(const struct GlyphImage& image, Vec2 pen, float pixel, bool upright, Color color);

    DrawList& list;
    std::vector<std::uint32_t> clips = {0};
};

// The widest line, and all lines' height.
Vec2 MeasureText(std::string_view text, const TextStyle& style);
// From the base line to the top of a capital: a line is in the middle when half of this is below it.
float CapitalHeight(const TextStyle& style);
// From one base line to the next.
float LineHeight(const TextStyle& style);
// The text with line breaks, so that no line is wider than `width` unless it is one long word.
std::string WrapText(std::string_view text, const TextStyle& style, float width);
// For names that players chose: tags in it are shown, not obeyed.
std::string PlainText(std::string_view text);
