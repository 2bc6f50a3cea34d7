#pragma once

#include <vector>

#include "engine/drawing/glyphs.h"

// One letter or picture in a line.
struct TextPiece {
    Letter* letter = nullptr;
    const Picture* picture = nullptr;  // instead of a letter
    float x = 0;                       // from the beginning of the line
    float size = 0;
    Color color;
    std::size_t textEnd = 0;  // where the piece ends in the text
};

struct TextLine {
    std::vector<TextPiece> pieces;
    float width = 0;
};

// Reads the tags and gives every letter its place. Known tags are never shown, even if they are not closed or
// the text ends within one.
std::vector<TextLine> LayOutText(std::string_view text, const TextStyle& style);

// Pictures in a line are about one and a half times as high as capitals.
constexpr float pictureInTextHeight = 1.05f;  // relative to the text's size
