#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/geometry.h"

// Colours as content, drawings and texts write them: "#BF9D27", or "#BF9D2780" when one can see through.
std::string WriteColor(Color color);
std::optional<Color> ReadColor(std::string_view text);

// The mark-up that shows these words of a label in this colour.
std::string Colored(const std::string& words, Color color);
