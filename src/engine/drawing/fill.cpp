#include "engine/drawing/fill.h"

#include <algorithm>
#include <cmath>

// How much of a pixel an area covers is found exactly: every edge notes in the pixels it passes how the
// coverage changes there, and the sum of all changes from the left is the coverage itself.

namespace {

constexpr int bandPixels = 1 << 15;  // worked on at a time, so that they stay in the processor's cache

// All four channels at once; `factor` is 0 to 256.
std::uint32_t Scale(std::uint32_t pixel, std::uint32_t factor) {
    const std::uint32_t odd = (((pixel & 0xFF00FF) * factor + 0x800080) >> 8) & 0xFF00FF;
    const std::uint32_t even = ((pixel >> 8 & 0xFF00FF) * factor + 0x800080) & 0xFF00FF00;
    return odd | even;
}

std::uint32_t Over(std::uint32_t above, std::uint32_t below) {
    const std::uint32_t alpha = above >> 24;
    return above + Scale(below, 256 - alpha - (alpha >> 7));
}

// An edge crosses one row from `first` to `last`: notes in each cell its part of the change of coverage.
void SpreadChange(float* cells, float first, float last, float change) {
    const int column = static_cast<int>(first), lastColumn = static_cast<int>(last);
    if (column == lastColumn) {
        const float right = (first + last) / 2 - static_cast<float>(column);  // part of the pixel left free
        cells[column] += change * (1 - right);
        cells[column + 1] += change * right;
        return;
    }
    const float perPixel = change / (last - first);
    float before = 0;
    for (int i = column; i <= lastColumn; ++i) {
        const float pixel = static_cast<float>(i);
        const float enter = std::max(first, pixel), leave = std::min(last, pixel + 1);
        // What lies right of the edge in this pixel: all that passed before it, and part of what passes
        // in it.
        const float covered =
            perPixel * (enter - first + (leave - enter) * (pixel + 1 - (enter + leave) / 2));
        cells[i] += covered - before;
        before = covered;
    }
    cells[lastColumn + 1] += change - before;
}

}  // namespace

void Filler::Fill(const std::vector<Edge>& edges, const Paint& paint) {
    if (edges.empty()) return;
    Vec2 min = edges[0].from, max = min;
    for (const Edge& edge : edges) {
        min = Least(min, edge.from);
        max = Greatest(max, edge.from);
    }
    const auto toPixel = [](float place) { return static_cast<int>(std::clamp(place, -1e6f, 1e6f)); };
    const PixelArea area = {std::max(clip.left, toPixel(std::floor(min.x)) - left),
                            std::max(clip.top, toPixel(std::floor(min.y)) - top),
                            std::min(clip.right, toPixel(std::ceil(max.x)) - left),
                            std::min(clip.bottom, toPixel(std::ceil(max.y)) - top)};
    if (area.IsEmpty()) return;
    const int width = area.right - area.left, rows = std::max(1, bandPixels / width);
    for (int y = area.top; y < area.bottom; y += rows) {
        const PixelArea band = {area.left, y, area.right, std::min(y + rows, area.bottom)};
        changes.assign(static_cast<std::size_t>(width + 2) * (band.bottom - band.top), 0);
        for (const Edge& edge : edges) AddEdge(edge, band);
        for (int row = band.top; row < band.bottom; ++row) PaintRow(row, band, paint);
    }
}

void Filler::AddEdge(const Edge& edge, const PixelArea& band) {
    const Vec2 corner = {static_cast<float>(left + band.left), static_cast<float>(top + band.top)};
    Vec2 from = edge.from - corner, to = edge.to - corner;
    const float direction = from.y < to.y ? 1.0f : -1.0f;
    if (from.y > to.y) std::swap(from, to);
    const float height = static_cast<float>(band.bottom - band.top);
    const float width = static_cast<float>(band.right - band.left);
    if (to.y <= 0 || from.y >= height || from.y == to.y) return;
    const float slope = (to.x - from.x) / (to.y - from.y);
    const float begin = std::max(from.y, 0.0f), end = std::min(to.y, height);
    for (int row = static_cast<int>(begin); static_cast<float>(row) < end; ++row) {
        const float y = std::max(begin, static_cast<float>(row)),
                    nextY = std::min(end, static_cast<float>(row + 1));
        const float x = from.x + slope * (y - from.y), nextX = from.x + slope * (nextY - from.y);
        float first = std::min(x, nextX), last = std::max(x, nextX);
        float change = (nextY - y) * direction;  // of the coverage, when all of this row's piece is passed
        float* const cells = &changes[static_cast<std::size_t>(row) * (band.right - band.left + 2)];
        if (first >= width) continue;
        if (last > width) {
            change *= (width - first) / (last - first);
            last = width;
        }
        if (last <= 0) {
            cells[0] += change;
            continue;
        }
        if (first < 0) {
            const float outside = -first / (last - first);
            cells[0] += change * outside;
            change *= 1 - outside;
            first = 0;
        }
        SpreadChange(cells, first, last, change);
    }
}

void Filler::PaintRow(int y, const PixelArea& band, const Paint& paint) {
    const int width = band.right - band.left;
    const float* const cells = &changes[static_cast<std::size_t>(y - band.top) * (width + 2)];
    float coverage = 0;
    for (int x = 0; x < width;) {
        coverage += cells[x];
        int end = x + 1;
        while (end < width && cells[end] == 0) ++end;  // between edges nothing changes
        PaintRun(band.left + x, y, end - x, std::min(std::abs(coverage), 1.0f), paint);
        x = end;
    }
}

void Filler::PaintRun(int x, int y, int count, float coverage, const Paint& paint) {
    const auto factor = static_cast<std::uint32_t>(coverage * 256 + 0.5f);
    if (factor == 0) return;
    std::uint32_t* const pixels = image.Row(y) + x;
    const auto fill = [&](std::uint32_t color) {
        color = Scale(color, factor);
        if (color >> 24 == 255) {
            std::fill_n(pixels, count, color);
        } else {
            for (int i = 0; i < count; ++i) pixels[i] = Over(color, pixels[i]);
        }
    };
    if (!paint.gradient) return fill(paint.color);

    const Gradient& gradient = *paint.gradient;
    const auto colorAt = [&](float part) {
        constexpr float last = static_cast<float>(std::tuple_size_v<decltype(gradient.colors)> - 1);
        return gradient.colors[static_cast<std::size_t>(std::clamp(part, 0.0f, 1.0f) * last + 0.5f)];
    };
    const Affine& move = gradient.fromPixels;
    const Vec2 first = move * Vec2{static_cast<float>(left + x) + 0.5f, static_cast<float>(top + y) + 0.5f};
    if (!gradient.isRadial && move.xx == 0)
        return fill(colorAt(first.x));  // the same along the row: most skies
    for (int i = 0; i < count; ++i) {
        const Vec2 place = first + Vec2{move.xx, move.yx} * static_cast<float>(i);
        pixels[i] = Over(Scale(colorAt(gradient.isRadial ? place.Length() : place.x), factor), pixels[i]);
    }
}
