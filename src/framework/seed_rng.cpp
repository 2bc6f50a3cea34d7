#include "framework/seed_rng.h"

#include <cmath>
#include <cstdint>
#include <limits>

#include "platform/log.h"

namespace {

constexpr int highest = std::numeric_limits<int>::max();

// Wraps around, as the method requires. Plain ints must not overflow.
int Subtract(int left, int right) {
    return static_cast<int>(static_cast<std::uint32_t>(left) - static_cast<std::uint32_t>(right));
}
int SubtractAboveZero(int left, int right) {
    const int difference = Subtract(left, right);
    return difference < 0 ? difference + highest : difference;
}

}  // namespace

SeedRng::SeedRng(int seed) : seedN(seed) {
    LogInfo("<color=BLUE>[SEED] A random seed created: </color>" + std::to_string(seed));
    const int size = seed == std::numeric_limits<int>::min() ? highest : std::abs(seed);
    int mixed = 161803398 - size, next = 1;
    m_SeedArray[55] = mixed;
    for (int i = 1; i <= 54; ++i) {
        m_SeedArray[21 * i % 55] = next;
        const int following = SubtractAboveZero(mixed, next);
        mixed = next;
        next = following;
    }
    for (int pass = 0; pass < 4; ++pass) {
        for (int i = 1; i <= 55; ++i) {
            m_SeedArray[i] = SubtractAboveZero(m_SeedArray[i], m_SeedArray[1 + (i + 30) % 55]);
        }
    }
}

int SeedRng::NextRaw() {
    m_inext = m_inext % 55 + 1;
    m_inextp = m_inextp % 55 + 1;
    int raw = Subtract(m_SeedArray[m_inext], m_SeedArray[m_inextp]);
    if (raw == highest) --raw;
    if (raw < 0) raw += highest;
    return m_SeedArray[m_inext] = raw;
}

double SeedRng::Sample() { return NextRaw() * (1.0 / highest); }

int SeedRng::Next(int minValue, int maxValue) {
    if (minValue > maxValue) {
        LogError("SeedRng: minValue is greater than maxValue");
        return minValue;
    }
    const std::int64_t range = std::int64_t{maxValue} - minValue;
    std::int64_t result = minValue;
    if (range <= highest) {
        result += static_cast<std::int64_t>(Sample() * static_cast<double>(range));
    } else {
        // One raw number has too few bits for such a range: the next one gives the sign.
        double wide = NextRaw();
        if (NextRaw() % 2 == 0) wide = -wide;
        const double share = (wide + (highest - 1)) / (2 * static_cast<double>(highest) - 1);
        result += static_cast<std::int64_t>(share * static_cast<double>(range));
    }
    return result == maxValue ? minValue : static_cast<int>(result);
}
