#pragma once

#include <vector>

#include "engine/drawing/glyphs.h"

// One letter or picture in a line.
struct TextPiece {
    Letter* letter = nullptr;
    const Picture* picture = nullptr;  // in place of a letter
    float x = 0;                       // from the beginning of the line
    float size = 0;
    Color color;
    std::size_t textEnd = 0;  // where it ends in the text
};

struct TextLine {
    std::vector<TextPiece> pieces;
    float width = 0;
};

// Reads the tags and puts every letter in its place. Tags never show, closed or not, also when the text ends
// within one.
std::vector<TextLine> LayOutText(std::string_view text, const TextStyle& style);

// Pictures in a line are a little higher than capitals.
constexpr float pictureInTextHeight = 1.05f;  // of the text's size
