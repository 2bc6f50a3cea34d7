#include "engine/drawing/texture_rows.h"

#include <algorithm>
#include <cstring>

// Drawing without a graphics card spends most of its time here, so eight pixels are processed at once. The
// code uses the compiler's own vectors and is compiled twice: for any processor, and for those with wide
// registers. Vectors are passed by reference, because the two versions do not agree on how to pass them by
// value.

namespace {

constexpr int lanes = 8;
constexpr int fixedOne = 1 << 16;
constexpr std::uint32_t white = 0xFFFFFFFF;
using Numbers = std::int32_t __attribute__((vector_size(4 * lanes)));
using Pixels = std::uint32_t __attribute__((vector_size(4 * lanes)));
using Pairs = std::uint64_t __attribute__((vector_size(4 * lanes)));  // of neighbouring pixels
using Bytes = std::uint8_t __attribute__((vector_size(4 * lanes)));
using Channels = std::uint16_t __attribute__((vector_size(4 * lanes)));  // two channels of each pixel
using Differences = std::int16_t __attribute__((vector_size(4 * lanes)));
constexpr Numbers eachLane = {0, 1, 2, 3, 4, 5, 6, 7};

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
    // Returns the first of the eight pixels.
    std::uint32_t GetFirst() const { return Pixels(redBlue | greenAlpha << 8)[0]; }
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

// Loads eight pixels of the target. Returns false if they are all opaque, so that nothing below them shows.
[[gnu::always_inline]] inline bool LoadOpen(Pixels& pixels, const std::uint32_t* target) {
    std::memcpy(&pixels, target, sizeof(pixels));
    return !__builtin_reduce_and(Numbers(pixels >> 24) == 255);
}

// Draws up to eight pixels under those that `LoadOpen` has loaded from the target.
[[gnu::always_inline]] inline void StoreUnder(std::uint32_t* target, const Pixels& loaded,
                                              const Spread& below, const Numbers& isWanted) {
    Pixels drawn = loaded;
    below.PutUnder(drawn);
    drawn = isWanted ? drawn : loaded;
    std::memcpy(target, &drawn, sizeof(drawn));
}

// The next three functions draw eight pixels at a time. They also write up to seven pixels after the last
// one, but do not change their values.

[[gnu::always_inline]] inline void Fill(std::uint32_t* target, int count, std::uint32_t color) {
    const Spread below(Pixels{} + color);
    for (int first = 0; first < count; first += lanes) {
        Pixels pixels;
        if (!LoadOpen(pixels, target + first)) continue;
        StoreUnder(target + first, pixels, below, eachLane < count - first);
    }
}

// Also reads up to seven pixels after the last one.
[[gnu::always_inline]] inline void Copy(std::uint32_t* target, int count, const std::uint32_t* texels,
                                        std::uint32_t tint) {
    const Spread factors(Pixels{} + tint);
    for (int first = 0; first < count; first += lanes) {
        Pixels pixels, copied;
        if (!LoadOpen(pixels, target + first)) continue;
        std::memcpy(&copied, texels + first, sizeof(copied));
        Spread tinted(copied);
        if (tint != white) tinted.Multiply(factors);
        StoreUnder(target + first, pixels, tinted, eachLane < count - first);
    }
}

// All places need four neighbours in the texture.
[[gnu::always_inline]] inline void Mix(std::uint32_t* target, int count, const Bitmap& texture,
                                       TexturePath path, std::uint32_t tint) {
    const std::uint32_t* const texels = texture.pixels.data();
    const int width = texture.width;
    const Spread factors(Pixels{} + tint);
    for (int first = 0; first < count; first += lanes) {
        Pixels pixels;
        if (!LoadOpen(pixels, target + first)) continue;
        const Numbers columns = eachLane + first, isWanted = columns < count;
        Samples samples = {path.u + (columns & isWanted) * path.ux, path.v + (columns & isWanted) * path.vx};
        const Numbers places = (samples.v >> 16) * width + (samples.u >> 16);
        samples.above.Load(texels, places);
        samples.below.Load(texels + width, places);
        Spread mixed = samples.Mix();
        if (tint != white) mixed.Multiply(factors);
        StoreUnder(target + first, pixels, mixed, isWanted);
    }
}

// Draws pixels of any kind near the end of the texture or of the target, where the functions above would
// reach too far.
void DrawCarefully(std::uint32_t* target, int count, const Bitmap& texture, TexturePath path,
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

// If the row copies pixels of the texture one to one, returns the first of them. Otherwise, returns null.
const std::uint32_t* FindCopied(int count, const Bitmap& texture, const TexturePath& path) {
    const auto isWhole = [](int place) { return ((place + 512) & (fixedOne - 1)) < 1024; };
    const int column = (path.u + 512) >> 16, line = (path.v + 512) >> 16;
    const bool copies = std::abs(path.ux - fixedOne) < 8 && path.vx == 0 && isWhole(path.u) &&
                        isWhole(path.v) && column >= 0 && line >= 0 && column + count <= texture.width &&
                        line < texture.height;
    return copies ? texture.Row(line) + column : nullptr;
}

[[gnu::always_inline]] inline void DrawRowOfAnyKind(TargetRow row, const Bitmap& texture, TexturePath path,
                                                    std::uint32_t tint) {
    // Returns how many of these pixels can be drawn eight at a time.
    const auto limit = [](int count, std::ptrdiff_t room) {
        return std::min(count, static_cast<int>(room / lanes * lanes));
    };
    int begin = 0, end = limit(row.count, row.room);
    if (path.ux == 0 && path.vx == 0) {
        Spread color(Pixels{} + MixTexels(texture, path.u, path.v));
        color.Multiply(Spread(Pixels{} + tint));
        Fill(row.pixels, end, color.GetFirst());
    } else if (const std::uint32_t* const copied = FindCopied(row.count, texture, path)) {
        path = {(path.u + 512) & -fixedOne, (path.v + 512) & -fixedOne, fixedOne, 0};  // without the errors
        end = limit(end, texture.pixels.data() + texture.pixels.size() - copied);
        Copy(row.pixels, end, copied, tint);
    } else {
        const auto hasNeighbours = [&](int pixel) {
            const TexturePath at = path.From(pixel);
            return at.u >= 0 && at.v >= 0 && at.u >> 16 < texture.width - 1 &&
                   at.v >> 16 < texture.height - 1;
        };
        // Only the first and last pixels can lie at the texture's edge.
        end = row.count;
        while (begin < end && !hasNeighbours(begin)) ++begin;
        while (end > begin && !hasNeighbours(end - 1)) --end;
        end = begin + limit(end - begin, row.room - begin);
        Mix(row.pixels + begin, end - begin, texture, path.From(begin), tint);
    }
    if (begin > 0) DrawCarefully(row.pixels, begin, texture, path, tint);
    if (end < row.count) DrawCarefully(row.pixels + end, row.count - end, texture, path.From(end), tint);
}

#ifdef __x86_64__  // some of these processors have wide registers
[[gnu::target("avx2")]] void DrawRowWidely(TargetRow row, const Bitmap& texture, TexturePath path,
                                           std::uint32_t tint) {
    DrawRowOfAnyKind(row, texture, path, tint);
}
#endif

}  // namespace

std::uint32_t MixTexels(const Bitmap& texture, int u, int v) {
    Samples samples;
    samples.LoadOne(0, texture, {u, v});
    return samples.Mix().GetFirst();
}

void DrawRow(TargetRow row, const Bitmap& texture, TexturePath path, std::uint32_t tint) {
#ifdef __x86_64__
    if (__builtin_cpu_supports("avx2")) return DrawRowWidely(row, texture, path, tint);
#endif
    DrawRowOfAnyKind(row, texture, path, tint);
}
