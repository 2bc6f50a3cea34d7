#pragma once

#include <array>

// Random numbers out of one seed that the server gave: the same seed draws the same cards on every device.
// Knuth's subtractive method.
class SeedRng {
public:
    explicit SeedRng(int seed);

    // From `minValue` up to but without `maxValue`.
    int Next(int minValue, int maxValue);
    double Sample();  // from 0 up to below 1

    const int seedN;

private:
    int NextRaw();

    int m_inext = 0, m_inextp = 21;
    std::array<int, 56> m_SeedArray = {};  // entry 0 is never read
};
