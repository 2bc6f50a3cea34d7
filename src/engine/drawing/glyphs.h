#pragma once

#include <deque>

#include "engine/drawing/painter.h"

// One letter ready for the screen, in pixels from the pen on the baseline, y pointing down.
struct GlyphImage {
    TextureId texture = 0;
    Vec2 uvMin, uvMax;
    Rect box;  // empty for a space
};
struct Glyph {
    GlyphImage ink, fill;  // `ink` is the outline with its drop shadow, drawn below the fill of all letters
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

// Returns false if none of the fonts is installed: the game could not write a single letter.
bool HasFonts();

Letter& FindLetter(Font font, char32_t code);
// Returns false if every font lacks this letter. It is drawn as an empty box.
bool CanBeShown(char32_t code);
// Returns how far the right letter is moved away from the left one, at size 1. Below 0, it is moved closer.
float GetKerning(const Letter& left, const Letter& right);

// Returns the size in pixels at which to draw letters. That is `size`, rounded to quarters, unless the text
// is growing, shrinking or huge: then it is one of a few sizes, from which the letters are stretched.
float ChooseGlyphSize(Font font, float size);
// `shift` moves the letter right by this many quarters of a pixel, so that letters keep their distances and
// stay crisp.
const Glyph& FindGlyph(Letter& letter, float size, float outline, int shift);

// If letters take up more atlas pages than this, `KeepLetterBudget` tries to free the least visible page.
// Call it between two frames.
constexpr std::size_t mostLetterPages = 3;
void KeepLetterBudget();
