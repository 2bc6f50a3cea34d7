#include "engine/drawing/svg.h"

#include <SDL2/SDL_image.h>
#include <fmt/core.h>

#include <algorithm>
#include <bit>
#include <cstdlib>

#include "platform/log.h"

namespace {

constexpr int margin = 2;         // free pixels around the drawing while it is rasterised
constexpr float largeArea = 3e5;  // pixels: above it soft edges come from the rasteriser alone
constexpr float searchSize = 48;  // pixels of the small image in which a group is first looked for

std::string_view Attribute(std::string_view tag, std::string_view name) {
    const std::string opening = fmt::format(" {}=\"", name);
    const std::size_t begin = tag.find(opening);
    if (begin == std::string_view::npos) return {};
    const std::string_view value = tag.substr(begin + opening.size());
    return value.substr(0, value.find('"'));
}

Rect ReadViewBox(std::string_view tag) {
    const std::string numbers(Attribute(tag, "viewBox"));
    float values[4] = {0, 0, 100, 100};
    const char* at = numbers.c_str();
    for (float& value : values) {
        char* end = nullptr;
        const float read = std::strtof(at, &end);
        if (end == at) break;
        value = read;
        at = *end == ',' ? end + 1 : end;
    }
    return {{values[0], values[1]}, {values[2], values[3]}};
}

// The image at half its size. Every pixel becomes the mean of four, which gives edges twice as many steps.
Bitmap Halve(const Bitmap& image) {
    Bitmap half(image.width / 2, image.height / 2);
    for (int y = 0; y < half.height; ++y) {
        const std::uint32_t *above = image.Row(2 * y), *below = image.Row(2 * y + 1);
        for (int x = 0; x < half.width; ++x) {
            std::uint32_t mean = 0;
            for (int shift = 0; shift < 32; shift += 8) {
                const auto channel = [&](std::uint32_t pixel) { return pixel >> shift & 255; };
                const std::uint32_t sum = channel(above[2 * x]) + channel(above[2 * x + 1]) +
                                          channel(below[2 * x]) + channel(below[2 * x + 1]);
                mean |= (sum + 2) / 4 << shift;
            }
            half.Row(y)[x] = mean;
        }
    }
    return half;
}

Bitmap LoadSvg(const std::string& svg, int width, int height) {
    SDL_RWops* stream = SDL_RWFromConstMem(svg.data(), static_cast<int>(svg.size()));
    SDL_Surface* surface = IMG_LoadSizedSVG_RW(stream, width, height);
    SDL_RWclose(stream);
    Bitmap image(width, height);
    if (!surface) {
        LogError(fmt::format("a drawing cannot be read: {}", IMG_GetError()));
        return image;
    }
    for (int y = 0; y < std::min(height, surface->h); ++y) {
        const auto* row = reinterpret_cast<const Color*>(static_cast<const char*>(surface->pixels) +
                                                         static_cast<std::ptrdiff_t>(y) * surface->pitch);
        std::transform(row, row + std::min(width, surface->w), image.Row(y), [](Color color) {
            return color.a == 255 ? std::bit_cast<std::uint32_t>(color) : ToPixel(color);  // most are opaque
        });
    }
    SDL_FreeSurface(surface);
    return image;
}

// Pixels from `left`, `top` up to but without `right`, `bottom`.
struct PixelArea {
    int left, top, right, bottom;
    bool IsEmpty() const { return right <= left || bottom <= top; }
};

PixelArea FindContent(const Bitmap& image, const PixelArea& within) {
    PixelArea found = {within.right, within.bottom, within.left, within.top};
    for (int y = within.top; y < within.bottom; ++y) {
        for (int x = within.left; x < within.right; ++x) {
            if (image.Row(y)[x] == 0) continue;
            found.left = std::min(found.left, x), found.right = std::max(found.right, x + 1);
            found.top = std::min(found.top, y), found.bottom = std::max(found.bottom, y + 1);
        }
    }
    return found;
}

}  // namespace

SvgDrawing::SvgDrawing(std::string source) : text(std::move(source)) {
    const std::string_view all = text;
    int depth = 0;
    std::size_t partBegin = 0;
    std::string_view partTag;
    for (std::size_t at = all.find('<'); at != std::string_view::npos; at = all.find('<', at)) {
        if (all.substr(at).starts_with("<!--")) {
            at = std::min(all.find("-->", at), all.size() - 1);
            continue;
        }
        const std::size_t end = all.find('>', at);
        if (end == std::string_view::npos) break;
        const std::string_view tag = all.substr(at, end + 1 - at);
        const bool closes = tag[1] == '/', isWhole = tag[tag.size() - 2] == '/';
        if (tag[1] != '?' && tag[1] != '!') {
            if (closes) --depth;
            if (depth == 0 && !closes) {
                area = ReadViewBox(tag);
                body = all.substr(end + 1);
            } else if (depth == 0) {
                body = body.substr(0, static_cast<std::size_t>(all.data() + at - body.data()));
            } else if (depth == 1 && !closes) {
                partBegin = at, partTag = tag;
            }
            if (depth == 1 && (closes || isWhole)) {
                const std::string_view part = all.substr(partBegin, end + 1 - partBegin);
                if (partTag.starts_with("<defs")) definitions = part;
                const std::string_view id = Attribute(partTag, "id");
                if (partTag.starts_with("<g") && !id.empty()) groups[id] = part;
            }
            if (!closes && !isWhole) ++depth;
        }
        at = end;
    }
}

// What lies in `view` (in units), on an image of the given size.
Bitmap SvgDrawing::RasterizeView(std::string_view group, Rect view, int width, int height) const {
    const std::string svg = fmt::format(
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="{}" height="{}" viewBox="{} {} {} {}">{}{}</svg>)",
        view.size.x, view.size.y, view.position.x, view.position.y, view.size.x, view.size.y,
        group.empty() ? std::string_view() : definitions, group.empty() ? body : groups.at(group));
    return LoadSvg(svg, width, height);
}

// Where the group is, roughly but never too small: rasterising costs as much for an empty pixel as for a full
// one, and most groups fill a small part of their drawing.
Rect SvgDrawing::FindBounds(std::string_view group) const {
    const float pixel = std::max(area.size.x, area.size.y) / searchSize;
    const int width = static_cast<int>(std::ceil(area.size.x / pixel));
    const int height = static_cast<int>(std::ceil(area.size.y / pixel));
    const Rect view = {area.position, Vec2{static_cast<float>(width), static_cast<float>(height)} * pixel};
    const PixelArea found = FindContent(RasterizeView(group, view, width, height), {0, 0, width, height});
    if (found.IsEmpty()) return {};
    const Vec2 corner = {static_cast<float>(found.left - 1), static_cast<float>(found.top - 1)};
    const Vec2 end = {static_cast<float>(found.right + 1), static_cast<float>(found.bottom + 1)};
    return {area.position + corner * pixel, (end - corner) * pixel};
}

Bitmap SvgDrawing::Rasterize(std::string_view group, float scale, Vec2& corner) const {
    const Rect bounds = FindBounds(group);
    if (bounds.size.x <= 0) return {};

    // Counted in pixels from the drawing's corner, and ending at its edges.
    const auto first = [&](float unit, float origin) {
        return std::max(0, static_cast<int>(std::floor((unit - origin) * scale)));
    };
    const auto last = [&](float unit, float origin, float size) {
        return static_cast<int>(std::ceil(std::min(unit - origin, size) * scale - 0.01f));
    };
    const PixelArea used = {first(bounds.position.x, area.position.x),
                            first(bounds.position.y, area.position.y),
                            last(bounds.position.x + bounds.size.x, area.position.x, area.size.x),
                            last(bounds.position.y + bounds.size.y, area.position.y, area.size.y)};
    const int width = used.right - used.left + 2 * margin, height = used.bottom - used.top + 2 * margin;
    const auto toUnits = [&](int x, int y) {
        return area.position + Vec2{static_cast<float>(x), static_cast<float>(y)} * (1 / scale);
    };
    const Vec2 viewCorner = toUnits(used.left - margin, used.top - margin);
    const Rect view = {viewCorner, toUnits(used.right + margin, used.bottom + margin) - viewCorner};

    const bool isLarge = static_cast<float>(width) * static_cast<float>(height) > largeArea;
    const Bitmap full = isLarge ? RasterizeView(group, view, width, height)
                                : Halve(RasterizeView(group, view, 2 * width, 2 * height));
    const PixelArea content = FindContent(full, {margin, margin, width - margin, height - margin});
    if (content.IsEmpty()) return {};
    Bitmap trimmed(content.right - content.left + 2, content.bottom - content.top + 2);
    for (int y = content.top; y < content.bottom; ++y) {
        std::copy(full.Row(y) + content.left, full.Row(y) + content.right,
                  trimmed.Row(y - content.top + 1) + 1);
    }
    corner = toUnits(used.left - margin + content.left - 1, used.top - margin + content.top - 1);
    return trimmed;
}
