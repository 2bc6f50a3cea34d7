#pragma once

#include <array>

#include "engine/drawing/bitmap.h"
#include "engine/drawing/outlines.h"

// A gradient, prepared for the pixels of one image.
struct Gradient {
    // Converts pixels to places in the gradient. In a linear gradient, x goes from 0 at the first colour to 1
    // at the last; in a radial one, the distance from the middle does.
    Affine fromPixels;
    bool isRadial = false;
    std::array<std::uint32_t, 512> colors;  // in the pixel format of Bitmap
};

struct Paint {
    std::uint32_t color = 0;  // in the pixel format of Bitmap
    const Gradient* gradient = nullptr;
};

struct PixelArea {
    int left, top, right, bottom;  // `right` and `bottom` are the first ones outside
    bool IsEmpty() const { return right <= left || bottom <= top; }
};

// Fills areas of an image, with soft edges. It reuses its working memory, so use one Filler for all shapes of
// an image.
class Filler {
public:
    // In the coordinates of edges and gradients, the image's first pixel is at `left` and `top`. Nothing
    // outside `clip` is changed.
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
    // For the current band of rows: the change of coverage at each pixel, and a bit for each change that was
    // written. All are zero between two bands.
    std::vector<float> changes;
    std::vector<std::uint64_t> marks;
    int wordsInRow = 0;
};
