#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/geometry.h"

// Colours as they are written in content, drawings and texts: "#BF9D27", or "#BF9D2780" with transparency.
std::string WriteColor(Color color);
std::optional<Color> ReadColor(std::string_view text);

// Returns the words with the mark-up that shows them in this colour in a label.
std::string Colored(const std::string& words, Color color);
