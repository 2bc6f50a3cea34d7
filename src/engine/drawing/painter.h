#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/pictures.h"

enum class Font { Normal, Narrow };

// How a text looks. By default, it has a dark outline and a small drop shadow.
struct TextStyle {
    float size = 36;
    Color color = {255, 255, 255, 255};
    Font font = Font::Normal;
    float outline = 1;  // 0 for none
};

enum class Align { Left, Center, Right };

// Draws by adding to the frame's list, back to front. `transform` is applied to everything first. Use a new
// painter for each frame.
class Painter {
public:
    explicit Painter(DrawList& list);

    Affine transform;  // to screen units
    float alpha = 1;   // of all that is drawn
    Color tint;        // multiplies all that is drawn
    // The part of the scale in `transform` that is only temporary, as when a window grows while it opens.
    // Pictures are made for the size without it.
    float passingZoom = 1;

    // Draws the picture at its own place in its drawing.
    void Draw(const Picture& picture, Color color = {});
    // Stretches the whole drawing over `target`, including its empty edges, so that icons keep their sizes
    // relative to each other.
    void Draw(const Picture& picture, Rect target, Color color = {});
    // Stretches the picture between any four corners, in the order top left, top right, bottom right, bottom
    // left. Leaves out the drawing's empty edges.
    void DrawBetween(const Picture& picture, const std::array<Vec2, 4>& corners, Color color = {});
    // Draws a frame: its corners keep their size, and the space between them is filled with the pixels in the
    // middle. `corner` is in units of the drawing. The corners only shrink if `target` is too small for them.
    void DrawFrame(const Picture& picture, Rect target, Color color, float corner, float cornerScale = 1);
    void Fill(Rect target, Color color);
    // `position` is on the baseline. Understands <color=#RRGGBB>, <color=yellow>, <size=50>, <sprite=0>,
    // <sprite=icons/gem>, <br> and line breaks, even if tags are not closed. Use `PlainText` for a text that
    // is not mark-up.
    void Write(std::string_view text, Vec2 position, const TextStyle& style, Align align = Align::Left);

    void PushClip(Rect area);  // in local units; `transform` must not turn it
    void PopClip();
    // The part of the screen that can be drawn on now, in screen units.
    const Rect& GetClip() const { return list.clips[clips.back()]; }

    // Returns how many pixels of the window or image a local unit takes, without `passingZoom`.
    float GetPixelsPerUnit() const { return PixelsAcross(transform) / passingZoom; }
    Vec2 Snap(Vec2 screen) const;  // to the nearest whole pixel

private:
    struct Corners {
        std::array<Vec2, 4> positions;  // on the screen
        Vec2 uvMin, uvMax;
    };
    void Add(TextureId texture, const Corners& corners, Color color);
    void DrawIn(const Picture& picture, const Affine& drawingToScreen, Color color);
    float PixelsAcross(const Affine& toScreen) const;             // how many pixels one unit takes
    bool IsSeen(const Affine& toScreen, const Rect& area) const;  // whether any of it is within the clip
    void WriteFaded(std::string_view text, Vec2 position, TextStyle style, Align align);
    void DrawGlyph(const struct GlyphImage& image, Vec2 pen, float pixel, bool upright, Color color);

    DrawList& list;
    std::vector<std::uint32_t> clips = {0};
};

// Returns the width of the widest line and the height of all lines.
Vec2 MeasureText(std::string_view text, const TextStyle& style);
// The distance from the baseline to the top of a capital. To centre a line, put its baseline half of this
// below the middle.
float CapitalHeight(const TextStyle& style);
// The distance from one baseline to the next.
float LineHeight(const TextStyle& style);
// Returns the text with line breaks, so that no line is wider than `width` unless it is one long word.
std::string WrapText(std::string_view text, const TextStyle& style, float width);
// For texts from players, such as their names. Tags in them are shown, not obeyed, and Hebrew and Arabic
// words are turned round, because all letters are drawn from left to right.
std::string PlainText(std::string_view text);
// Leaves out letters that would be empty boxes, such as Thai ones.
std::string KeepShownLetters(std::string_view text);
