#include "engine/random.h"

#include <algorithm>
#include <cmath>

namespace {

std::uint64_t state = 1;

// SplitMix64: the same numbers on every machine, which the standard distributions do not promise.
std::uint64_t Next() {
    std::uint64_t bits = state += 0x9E3779B97F4A7C15;
    bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
    return bits ^ (bits >> 31);
}

}  // namespace

void SeedRandom(std::uint64_t seed) { state = seed; }

int RandomInt(int min, int max) {
    if (min == max) return min;
    // If `max` is below `min`, returns a number from `min` down to, but not including, `max`.
    const std::int64_t range = std::int64_t{max} - min;
    const auto size = static_cast<std::uint64_t>(range < 0 ? -range : range);
    const auto step = static_cast<std::int64_t>(Next() % size);
    return static_cast<int>(range < 0 ? min - step : min + step);
}

float RandomFloat(float min, float max) {
    constexpr std::uint64_t steps = (1 << 24) - 1;
    const float share = static_cast<float>(Next() >> 40) / static_cast<float>(steps);
    return std::clamp(min + (max - min) * share, std::min(min, max), std::max(min, max));
}

float RandomSpread::Draw(float min, float max) {
    constexpr double goldenStep = 0.6180339887;  // keeps each draw away from the latest ones
    share = share < 0 ? RandomFloat(0, 1) : std::fmod(share + goldenStep, 1.0);
    return min + (max - min) * static_cast<float>(share);
}
