#pragma once

#include <algorithm>
#include <string_view>

// Cuts the next piece off the front of `text`, and returns it. The last piece needs no separator after it.
inline std::string_view TakePiece(std::string_view& text, char separator) {
    const std::string_view piece = text.substr(0, text.find(separator));
    text.remove_prefix(std::min(piece.size() + 1, text.size()));
    return piece;
}
