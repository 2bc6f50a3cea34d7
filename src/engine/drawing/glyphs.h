#pragma once

#include <deque>

#include "engine/drawing/painter.h"

// One letter ready for the screen, in pixels from the pen on the base line, y pointing down.
struct GlyphImage {
    TextureId texture = 0;
    Vec2 uvMin, uvMax;
    Rect box;  // empty for a space
};
struct Glyph {
    GlyphImage ink, fill;  // the outline with its drop lies under the fill of all letters
};

// A letter of a font with the copies made of it so far.
struct Letter {
    char32_t code = 0;
    int face = 0;                   // which font file has it
    float advance = 0, height = 0;  // at size 1

    struct Copy {
        float size, outline;
        int shift;
        Glyph glyph;
        std::uint64_t lastPainting;
    };
    std::deque<Copy> copies;
};

Letter& FindLetter(Font font, char32_t code);
// At size 1: how much nearer (below 0) the right letter stands.
float GetKerning(const Letter& left, const Letter& right);

// The size in pixels to draw letters with: `size` itself, or another one to be stretched while texts grow and
// shrink.
float ChooseGlyphSize(Font font, float size);
// `shift` moves the letter right by so many quarters of a pixel: letters keep their distances and stay crisp.
const Glyph& FindGlyph(Letter& letter, float size, float outline, int shift);

// Between two frames: while letters take more atlas pages than this, the one with the least in sight goes.
constexpr std::size_t mostLetterPages = 3;
void KeepLetterBudget();
