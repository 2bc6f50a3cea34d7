#include "engine/drawing/sharpness.h"

#include <cmath>

namespace {

constexpr float sameSize = 0.002f;  // relative: half a pixel in 250
constexpr float atRest = 2e-5f;     // relative: a slow zoom changes by more from frame to frame
constexpr float blurredSize = 2;    // a copy that is enlarged more than this is too blurred, even in motion

std::uint64_t painting = 1;

}  // namespace

void BeginPainting() { ++painting; }
std::uint64_t CountPaintings() { return painting; }

int SharpSizes::Choose(float size) {
    int nearest = -1, largest = -1;
    for (int i = 0; i < static_cast<int>(made.size()); ++i) {
        if (std::abs(made[i] - size) <= size * sameSize) return i;
        if (made[i] > size && (nearest < 0 || made[i] < made[nearest])) nearest = i;
        if (largest < 0 || made[i] > made[largest]) largest = i;
    }
    if (IsSteady(size)) return -1;
    if (nearest >= 0) return nearest;
    return largest >= 0 && made[largest] * blurredSize >= size ? largest : -1;
}

bool SharpSizes::IsSteady(float size) {
    std::erase_if(wishes, [](const Wish& wish) { return wish.lastPainting + 1 < painting; });
    for (Wish& wish : wishes) {
        if (std::abs(wish.size - size) > size * atRest) continue;
        wish.lastPainting = painting;
        return wish.firstPainting < painting;
    }
    wishes.push_back({size, painting, painting});
    return false;
}
