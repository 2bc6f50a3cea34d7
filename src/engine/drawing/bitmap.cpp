#include "engine/drawing/bitmap.h"

#include <fmt/core.h>
#include <png.h>

#include <algorithm>

#include "platform/log.h"

std::uint32_t ToPixel(Color color) {
    const auto channel = [&](std::uint32_t value) { return (value * color.a + 127) / 255; };
    return channel(color.r) | channel(color.g) << 8 | channel(color.b) << 16 |
           static_cast<std::uint32_t>(color.a) << 24;
}

Color ToColor(std::uint32_t pixel) {
    const std::uint32_t alpha = pixel >> 24;
    if (alpha == 0) return {0, 0, 0, 0};
    const auto channel = [&](int shift) {
        return static_cast<std::uint8_t>(std::min(255u, ((pixel >> shift & 255) * 255 + alpha / 2) / alpha));
    };
    return {channel(0), channel(8), channel(16), static_cast<std::uint8_t>(alpha)};
}

bool WritePng(const Bitmap& image, const std::string& path) {
    std::vector<Color> straight(image.pixels.size());
    std::ranges::transform(image.pixels, straight.begin(), ToColor);
    png_image file = {};
    file.version = PNG_IMAGE_VERSION;
    file.width = static_cast<png_uint_32>(image.width);
    file.height = static_cast<png_uint_32>(image.height);
    file.format = PNG_FORMAT_RGBA;
    const bool written =
        png_image_write_to_file(&file, path.c_str(), /*convert_to_8bit=*/0, straight.data(), 0, nullptr) != 0;
    if (!written) LogError(fmt::format("{}: the picture cannot be written ({})", path, file.message));
    return written;
}
