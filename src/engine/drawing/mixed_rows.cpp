#include "engine/drawing/mixed_rows.h"

#include <algorithm>
#include <cstring>

// A crowd of figures spends its time here, so eight pixels are worked on at once. The compiler's own vectors
// are made into code twice: for any processor, and for those with wide registers. They are passed by
// reference, because the two would not agree on how to pass them by value.

namespace {

constexpr int lanes = 8;
using Numbers = std::int32_t __attribute__((vector_size(4 * lanes)));
using Pixels = std::uint32_t __attribute__((vector_size(4 * lanes)));
using Pairs = std::uint64_t __attribute__((vector_size(4 * lanes)));  // of neighbours
using Bytes = std::uint8_t __attribute__((vector_size(4 * lanes)));
using Channels = std::uint16_t __attribute__((vector_size(4 * lanes)));  // two of each pixel
using Differences = std::int16_t __attribute__((vector_size(4 * lanes)));

// Eight pixels with 16 bits a channel, so that products fit.
struct Spread {
    Channels redBlue, greenAlpha;

    [[gnu::always_inline]] explicit Spread(const Pixels& pixels)
        : redBlue(Channels(pixels) & 255), greenAlpha(Channels(pixels) >> 8) {}

    // By the upper seven bits behind the point of each place.
    [[gnu::always_inline]] void MoveTowards(const Spread& other, const Numbers& places) {
        const Numbers part = places >> 9 & 127;
        const auto factors = Differences(part | part << 16);
        redBlue += Channels(Differences(other.redBlue - redBlue) * factors >> 7);
        greenAlpha += Channels(Differences(other.greenAlpha - greenAlpha) * factors >> 7);
    }
    // By the channels of `other`, with 255 for 1.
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

    // Where all are inside the texture.
    [[gnu::always_inline]] void Load(const std::uint32_t* texels, const Numbers& places) {
        const auto at = [&](int lane) {
            std::uint64_t pair;
            std::memcpy(&pair, texels + static_cast<std::uint32_t>(places[lane]), sizeof(pair));
            return pair;
        };
        // In the order that takes the processor least to sort out.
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

// All places have four neighbours. Up to seven pixels behind the last are written back as they are.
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

#ifdef __x86_64__  // other processors' registers have one width
[[gnu::target("avx2")]] void MixInsideWidely(std::uint32_t* target, int count, const Bitmap& texture,
                                             TexturePath path, std::uint32_t tint) {
    MixInside(target, count, texture, path, tint);
}
#endif

// Near the edges of texture and image.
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
    // What lies behind the image's edge may be another thread's.
    end = std::min(end, begin + (row.room - begin) / lanes * lanes);

    MixCarefully(row.pixels, begin, texture, path, tint);
    auto* mixInside = &MixInside;
#ifdef __x86_64__
    if (__builtin_cpu_supports("avx2")) mixInside = &MixInsideWidely;
#endif
    mixInside(row.pixels + begin, end - begin, texture, path.From(begin), tint);
    MixCarefully(row.pixels + end, row.count - end, texture, path.From(end), tint);
}
