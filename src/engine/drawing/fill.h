#pragma once

#include <array>

#include "engine/drawing/bitmap.h"
#include "engine/drawing/outlines.h"

// Colours that fade into each other, ready for the pixels of one image.
struct Gradient {
    // Linear: x goes from 0 at the first colour to 1 at the last. Radial: the distance from the middle does.
    Affine fromPixels;
    bool isRadial = false;
    std::array<std::uint32_t, 512> colors;  // pixels
};

struct Paint {
    std::uint32_t color = 0;  // a pixel
    const Gradient* gradient = nullptr;
};

struct PixelArea {
    int left, top, right, bottom;  // without the last two
    bool IsEmpty() const { return right <= left || bottom <= top; }
};

// Fills areas of an image, softly at their edges. It holds working memory: keep one for all shapes of an
// image.
class Filler {
public:
    // For edges and gradients, the image's first pixel lies at `left` and `top`. Nothing outside `clip` is
    // touched.
    Filler(Bitmap& image, PixelArea clip, int left, int top)
        : image(image), clip(clip), left(left), top(top) {}

    void Fill(const std::vector<Edge>& edges, const Paint& paint);

private:
    void AddEdge(const Edge& edge, const PixelArea& band);
    void Mark(unsigned firstCell, unsigned lastCell);
    void PaintRow(int y, const PixelArea& band, const Paint& paint);
    void PaintRun(int x, int y, int count, std::uint32_t factor, const Paint& paint);

    Bitmap& image;
    PixelArea clip;
    int left, top;
    // Of one band, and all zero between two: a cell for each pixel, and a bit for each cell that was written.
    std::vector<float> changes;
    std::vector<std::uint64_t> marks;
    int wordsInRow = 0;
};
