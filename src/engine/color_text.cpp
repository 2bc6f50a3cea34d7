#include "engine/color_text.h"

#include <fmt/format.h>

#include <charconv>

std::string WriteColor(Color color) {
    const std::string rgb = fmt::format("#{:02X}{:02X}{:02X}", color.r, color.g, color.b);
    return color.a == 255 ? rgb : fmt::format("{}{:02X}", rgb, color.a);
}

std::optional<Color> ReadColor(std::string_view text) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return std::nullopt;
    std::uint32_t bits = 0;
    const char* end = text.data() + text.size();
    if (std::from_chars(text.data() + 1, end, bits, 16).ptr != end) return std::nullopt;
    if (text.size() == 7) return Color::Hex(bits);
    Color color = Color::Hex(bits >> 8);
    color.a = static_cast<std::uint8_t>(bits);
    return color;
}

std::string Colored(const std::string& words, Color color) {
    return "<color=" + WriteColor(color) + ">" + words + "</color>";
}
