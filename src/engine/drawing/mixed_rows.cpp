#include "engine/drawing/mixed_rows.h"

#include <algorithm>
#include <cstring>

// Drawing a crowd of figures spends most of its time here, so eight pixels are processed at once. The code
// uses the compiler's own vectors and is compiled twice: for any processor, and for those with wide
// registers. Vectors are passed by reference, because the two versions do not agree on how to pass them by
// value.

namespace {

constexpr int lanes = 8;
using Numbers = std::int32_t __attribute__((vector_size(4 * lanes)));
using Pixels = std::uint32_t __attribute__((vector_size(4 * lanes)));
using Pairs = std::uint64_t __attribute__((vector_size(4 * lanes)));  // of neighbouring pixels
using Bytes = std::uint8_t __attribute__((vector_size(4 * lanes)));
using Channels = std::uint16_t __attribute__((vector_size(4 * lanes)));  // two channels of each pixel
using Differences = std::int16_t __attribute__((vector_size(4 * lanes)));

// Eight pixels with 16 bits per channel, so that products fit.
struct Spread {
    Channels redBlue, greenAlpha;

    [[gnu::always_inline]] explicit Spread(const Pixels& pixels)
        : redBlue(Channels(pixels) & 255), greenAlpha(Channels(pixels) >> 8) {}

    // Blends each pixel towards `other`, by the fraction in its place in the texture. Only the upper seven
    // bits of the fraction count.
    [[gnu::always_inline]] void MoveTowards(const Spread& other, const Numbers& places) {
        const Numbers part = places >> 9 & 127;
        const auto factors = Differences(part | part << 16);
        redBlue += Channels(Differences(other.redBlue - redBlue) * factors >> 7);
        greenAlpha += Channels(Differences(other.greenAlpha - greenAlpha) * factors >> 7);
    }
    // Multiplies by the channels of `other`, where 255 means 1.
    [[gnu::always_inline]] void Multiply(const Spread& other) {
        redBlue = (redBlue * (other.redBlue + (other.redBlue >> 7)) + 128) >> 8;
        greenAlpha = (greenAlpha * (other.greenAlpha + (other.greenAlpha >> 7)) + 128) >> 8;
    }
    [[gnu::always_inline]] void PutUnder(Pixels& target) const {
        const Pixels alpha = target >> 24, rest = 256 - alpha - (alpha >> 7);
        const auto factors = Channels(rest | rest << 16);
        const Channels shining = (redBlue * factors + 128) >> 8 | ((greenAlpha * factors + 128) & 0xFF00);
        target = Pixels(__builtin_elementwise_add_sat(Bytes(target), Bytes(shining)));
    }
};

// The texels at eight places, and their right neighbours.
struct Neighbours {
    Pixels left = {}, right = {};

    // All places need a right neighbour in the texture.
    [[gnu::always_inline]] void Load(const std::uint32_t* texels, const Numbers& places) {
        const auto at = [&](int lane) {
            std::uint64_t pair;
            std::memcpy(&pair, texels + static_cast<std::uint32_t>(places[lane]), sizeof(pair));
            return pair;
        };
        // The processor can sort the texels out fastest from this order.
        const auto one = Pixels(Pairs{at(0), at(1), at(4), at(5)}),
                   other = Pixels(Pairs{at(2), at(3), at(6), at(7)});
        left = __builtin_shufflevector(one, other, 0, 2, 8, 10, 4, 6, 12, 14);
        right = __builtin_shufflevector(one, other, 1, 3, 9, 11, 5, 7, 13, 15);
    }
    void LoadOne(int lane, const Bitmap& texture, int x, int y) {
        const std::uint32_t* const row = texture.Row(std::clamp(y, 0, texture.height - 1));
        left[lane] = row[std::clamp(x, 0, texture.width - 1)];
        right[lane] = row[std::clamp(x + 1, 0, texture.width - 1)];
    }
};

// Eight places in a texture, with the four texels around each.
struct Samples {
    Numbers u = {}, v = {};
    Neighbours above, below;

    void LoadOne(int lane, const Bitmap& texture, const TexturePath& at) {
        u[lane] = at.u, v[lane] = at.v;
        above.LoadOne(lane, texture, at.u >> 16, at.v >> 16);
        below.LoadOne(lane, texture, at.u >> 16, (at.v >> 16) + 1);
    }
    [[gnu::always_inline]] Spread Mix() const {
        Spread mixed(above.left), right(above.right);
        mixed.MoveTowards(Spread(below.left), v);
        right.MoveTowards(Spread(below.right), v);
        mixed.MoveTowards(right, u);
        return mixed;
    }
};

// Mixes pixels whose places all have four neighbours in the texture. Also writes up to seven pixels after the
// last one, but does not change their values.
[[gnu::always_inline]] inline void MixInside(std::uint32_t* target, int count, const Bitmap& texture,
                                             TexturePath path, std::uint32_t tint) {
    const std::uint32_t* const texels = texture.pixels.data();
    const int width = texture.width;
    for (int first = 0; first < count; first += lanes) {
        Pixels pixels;
        std::memcpy(&pixels, target + first, sizeof(pixels));
        if (__builtin_reduce_and(Numbers(pixels >> 24) == 255)) continue;

        const Numbers columns = Numbers{0, 1, 2, 3, 4, 5, 6, 7} + first, isWanted = columns < count;
        Samples samples = {path.u + (columns & isWanted) * path.ux, path.v + (columns & isWanted) * path.vx};
        const Numbers places = (samples.v >> 16) * width + (samples.u >> 16);
        samples.above.Load(texels, places);
        samples.below.Load(texels + width, places);
        Spread mixed = samples.Mix();
        mixed.Multiply(Spread(Pixels(isWanted) & tint));
        mixed.PutUnder(pixels);
        std::memcpy(target + first, &pixels, sizeof(pixels));
    }
}

#ifdef __x86_64__  // some of these processors have wide registers
[[gnu::target("avx2")]] void MixInsideWidely(std::uint32_t* target, int count, const Bitmap& texture,
                                             TexturePath path, std::uint32_t tint) {
    MixInside(target, count, texture, path, tint);
}
#endif

// Mixes pixels near the edges of the texture or of the image.
void MixCarefully(std::uint32_t* target, int count, const Bitmap& texture, TexturePath path,
                  std::uint32_t tint) {
    for (int first = 0; first < count; first += lanes) {
        const int wanted = std::min(lanes, count - first);
        Samples samples;
        Pixels pixels = {};
        for (int lane = 0; lane < wanted; ++lane) {
            samples.LoadOne(lane, texture, path.From(first + lane));
            pixels[lane] = target[first + lane];
        }
        Spread mixed = samples.Mix();
        mixed.Multiply(Spread(Pixels{} + tint));
        mixed.PutUnder(pixels);
        for (int lane = 0; lane < wanted; ++lane) target[first + lane] = pixels[lane];
    }
}

}  // namespace

std::uint32_t MixTexels(const Bitmap& texture, int u, int v) {
    Samples samples;
    samples.LoadOne(0, texture, {u, v});
    const Spread mixed = samples.Mix();
    return Pixels(mixed.redBlue | mixed.greenAlpha << 8)[0];
}

void MixRow(TargetRow row, const Bitmap& texture, TexturePath path, std::uint32_t tint) {
    const auto hasNeighbours = [&](int pixel) {
        const TexturePath at = path.From(pixel);
        return at.u >= 0 && at.v >= 0 && at.u >> 16 < texture.width - 1 && at.v >> 16 < texture.height - 1;
    };
    // Only the first and last pixels can lie at the texture's edge.
    int begin = 0, end = row.count;
    while (begin < end && !hasNeighbours(begin)) ++begin;
    while (end > begin && !hasNeighbours(end - 1)) --end;
    // `mixInside` writes eight pixels at a time, and those after the image's edge may belong to another
    // thread.
    end = std::min(end, begin + (row.room - begin) / lanes * lanes);

    MixCarefully(row.pixels, begin, texture, path, tint);
    auto* mixInside = &MixInside;
#ifdef __x86_64__
    if (__builtin_cpu_supports("avx2")) mixInside = &MixInsideWidely;
#endif
    mixInside(row.pixels + begin, end - begin, texture, path.From(begin), tint);
    MixCarefully(row.pixels + end, row.count - end, texture, path.From(end), tint);
}
