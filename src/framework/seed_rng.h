#pragma once

#include <array>

// Random numbers from a seed that the server provides: the same seed draws the same cards on every device.
// Uses Knuth's subtractive method.
class SeedRng {
public:
    explicit SeedRng(int seed);

    // Returns a number from `minValue` up to, but not including, `maxValue`.
    int Next(int minValue, int maxValue);
    double Sample();  // from 0 up to, but not including, 1

    const int seedN;

private:
    int NextRaw();

    int m_inext = 0, m_inextp = 21;
    std::array<int, 56> m_SeedArray = {};  // entry 0 is never read
};
