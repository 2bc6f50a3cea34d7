#pragma once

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

// Puts things on the frame's list, back to front. Everything it draws is moved by `transform` first.
class Painter {
public:
    explicit Painter(DrawList& list) : list(list) {}

    Affine transform;  // to screen units
    float alpha = 1;   // of all that is drawn
    Color tint;        // multiplies all that is drawn

    // In its own box, as it lay in its drawing.
    void Draw(const Picture& picture, Color color = {});
    // Stretched over `target`.
    void Draw(const Picture& picture, Rect target, Color color = {});
    // The corners keep their size, the middle is stretched. `corner` in units of the drawing.
    void DrawFrame(const Picture& picture, Rect target, Color color, float corner, float cornerScale = 1);
    void Fill(Rect target, Color color);
    // `position` is on the base line. Understands <color=#RRGGBB>, <color=yellow>, <size=50>, <sprite=0>,
    // <br> and line breaks, also when tags are not closed; `PlainText` shows a text as it stands.
    void Write(std::string_view text, Vec2 position, const TextStyle& style, Align align = Align::Left);

    void PushClip(Rect area);  // in local units; must stay upright on the screen
    void PopClip();

private:
    DrawList& list;
    std::vector<std::uint32_t> clips = {0};
};

Vec2 MeasureText(std::string_view text, const TextStyle& style);
std::string PlainText(std::string_view text);
