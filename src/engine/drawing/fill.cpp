#include "engine/drawing/fill.h"

#define SIMDE_ENABLE_NATIVE_ALIASES  // allows the usual names of SSE2 functions, even on phones
#include <simde/x86/sse2.h>

#include <algorithm>
#include <bit>
#include <cmath>
#include <utility>

// This finds exactly how much of each pixel an area covers. In every pixel that an edge crosses, it notes how
// the coverage changes there; the sum of all changes from the left is the coverage itself. Edges cross only a
// few pixels, so those are marked, and only they are read and cleared.

namespace {

constexpr int bandPixels = 1 << 15;  // processed together; few enough for the processor's cache
constexpr int marksInWord = 64;

// Multiplies all four channels by `factor` / 256.
std::uint32_t Scale(std::uint32_t pixel, std::uint32_t factor) {
    const std::uint32_t odd = (((pixel & 0xFF00FF) * factor + 0x800080) >> 8) & 0xFF00FF;
    const std::uint32_t even = ((pixel >> 8 & 0xFF00FF) * factor + 0x800080) & 0xFF00FF00;
    return odd | even;
}

std::uint32_t Over(std::uint32_t above, std::uint32_t below) {
    const std::uint32_t alpha = above >> 24;
    return above + Scale(below, 256 - alpha - (alpha >> 7));
}

// Process four pixels at once, with the same results as the two functions above.
__m128i Scale(__m128i pixels, __m128i factors) {
    const __m128i lowBytes = _mm_set1_epi16(0xFF), half = _mm_set1_epi16(128);
    const __m128i odd = _mm_add_epi16(_mm_mullo_epi16(_mm_and_si128(pixels, lowBytes), factors), half);
    const __m128i even = _mm_add_epi16(_mm_mullo_epi16(_mm_srli_epi16(pixels, 8), factors), half);
    return _mm_or_si128(_mm_srli_epi16(odd, 8), _mm_andnot_si128(lowBytes, even));
}

void PutFourOver(__m128i above, std::uint32_t* pixels) {
    const __m128i alpha = _mm_add_epi32(_mm_srli_epi32(above, 24), _mm_srli_epi32(above, 31));
    const __m128i rest = _mm_sub_epi32(_mm_set1_epi32(256), alpha);
    auto* const four = reinterpret_cast<__m128i*>(pixels);
    const __m128i below = Scale(_mm_loadu_si128(four), _mm_or_si128(rest, _mm_slli_epi32(rest, 16)));
    _mm_storeu_si128(four, _mm_add_epi32(above, below));
}

void PaintColor(std::uint32_t* pixels, int count, std::uint32_t color) {
    if (color >> 24 == 255) {
        std::fill_n(pixels, count, color);
        return;
    }
    int i = 0;
    for (; i + 4 <= count; i += 4) PutFourOver(_mm_set1_epi32(static_cast<int>(color)), pixels + i);
    for (; i < count; ++i) pixels[i] = Over(color, pixels[i]);
}

// Returns the colours of four neighbouring pixels. The first of them is `skipped` pixels after the one at the
// place `first` in the gradient.
std::array<std::uint32_t, 4> FindFourColors(const Gradient& gradient, Vec2 first, int skipped) {
    const __m128 steps = _mm_set1_ps(static_cast<float>(skipped)) + _mm_setr_ps(0, 1, 2, 3);
    const __m128 x = first.x + gradient.fromPixels.xx * steps, y = first.y + gradient.fromPixels.yx * steps;
    const __m128 part = gradient.isRadial ? _mm_sqrt_ps(x * x + y * y) : x;
    const __m128 inside = _mm_min_ps(_mm_max_ps(part, _mm_setzero_ps()), _mm_set1_ps(1));
    const auto& colors = gradient.colors;
    const auto at = std::bit_cast<std::array<std::uint32_t, 4>>(
        _mm_cvttps_epi32(inside * static_cast<float>(colors.size() - 1) + 0.5f));
    return {colors[at[0]], colors[at[1]], colors[at[2]], colors[at[3]]};
}

void PaintGradient(std::uint32_t* pixels, int count, const Gradient& gradient, Vec2 first,
                   std::uint32_t factor) {
    if (!gradient.isRadial && gradient.fromPixels.xx == 0)  // the same colour along the row, as in most skies
        return PaintColor(pixels, count, Scale(FindFourColors(gradient, first, 0)[0], factor));
    const __m128i factors = _mm_set1_epi16(static_cast<short>(factor));
    int i = 0;
    for (; i + 4 <= count; i += 4)
        PutFourOver(Scale(std::bit_cast<__m128i>(FindFourColors(gradient, first, i)), factors), pixels + i);
    for (; i < count; ++i) pixels[i] = Over(Scale(FindFourColors(gradient, first, i)[0], factor), pixels[i]);
}

// Adds the change in coverage that an edge causes in one row, which it crosses from `first` to `last`.
void SpreadChange(float* cells, float first, float last, float change) {
    const int column = static_cast<int>(first), lastColumn = static_cast<int>(last);
    if (column == lastColumn) {
        const float right = (first + last) / 2 - static_cast<float>(column);  // uncovered part of the pixel
        cells[column] += change * (1 - right);
        cells[column + 1] += change * right;
        return;
    }
    const float perPixel = change / (last - first);
    float before = 0;
    for (int i = column; i <= lastColumn; ++i) {
        const float pixel = static_cast<float>(i);
        const float enter = std::max(first, pixel), leave = std::min(last, pixel + 1);
        // This pixel's coverage: all that the edge adds before the pixel, and part of what it adds within it.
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
    // An edge may write two cells beyond the area.
    wordsInRow = (area.right - area.left + 2) / marksInWord + 1;
    const int rows = std::clamp(bandPixels / (wordsInRow * marksInWord), 1, area.bottom - area.top);
    marks.resize(std::max<std::size_t>(marks.size(), rows * wordsInRow));
    changes.resize(marks.size() * marksInWord);
    for (int y = area.top; y < area.bottom; y += rows) {
        const PixelArea band = {area.left, y, area.right, std::min(y + rows, area.bottom)};
        const auto above = static_cast<float>(top + band.top), below = static_cast<float>(top + band.bottom);
        for (const Edge& edge : edges) {
            if (std::max(edge.from.y, edge.to.y) > above && std::min(edge.from.y, edge.to.y) < below)
                AddEdge(edge, band);
        }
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
        float change = (nextY - y) * direction;  // how much coverage grows from left to right
        const int rowBegin = row * wordsInRow * marksInWord;
        float* const cells = &changes[rowBegin];
        if (first >= width) continue;
        if (last > width) {
            change *= (width - first) / (last - first);
            last = width;
        }
        if (last <= 0) {
            cells[0] += change;
            Mark(rowBegin, rowBegin);
            continue;
        }
        if (first < 0) {
            const float outside = -first / (last - first);
            cells[0] += change * outside;
            change *= 1 - outside;
            first = 0;
        }
        SpreadChange(cells, first, last, change);
        Mark(rowBegin + static_cast<int>(first), rowBegin + static_cast<int>(last) + 1);
    }
}

void Filler::Mark(unsigned firstCell, unsigned lastCell) {
    for (unsigned cell = firstCell; cell <= lastCell; ++cell)
        marks[cell / marksInWord] |= std::uint64_t{1} << cell % marksInWord;
}

void Filler::PaintRow(int y, const PixelArea& band, const Paint& paint) {
    const int width = band.right - band.left, firstWord = (y - band.top) * wordsInRow;
    float* const cells = &changes[firstWord * marksInWord];
    float coverage = 0;
    int painted = 0;
    const auto paintUpTo = [&](int end) {
        const auto factor = static_cast<std::uint32_t>(std::min(std::abs(coverage), 1.0f) * 256 + 0.5f);
        if (factor > 0 && end > painted) PaintRun(band.left + painted, y, end - painted, factor, paint);
        painted = end;
    };
    for (int word = 0; word < wordsInRow; ++word) {
        for (std::uint64_t rest = std::exchange(marks[firstWord + word], 0); rest != 0; rest &= rest - 1) {
            const int x = word * marksInWord + std::countr_zero(rest);
            paintUpTo(std::min(x, width));
            coverage += std::exchange(cells[x], 0.0f);
        }
    }
    paintUpTo(width);
}

inline void Filler::PaintRun(int x, int y, int count, std::uint32_t factor, const Paint& paint) {
    std::uint32_t* const pixels = image.Row(y) + x;
    if (paint.gradient) {
        const Vec2 middle = {static_cast<float>(left + x) + 0.5f, static_cast<float>(top + y) + 0.5f};
        PaintGradient(pixels, count, *paint.gradient, paint.gradient->fromPixels * middle, factor);
    } else if (count == 1) {  // common along edges
        *pixels = Over(Scale(paint.color, factor), *pixels);
    } else {
        PaintColor(pixels, count, Scale(paint.color, factor));
    }
}
