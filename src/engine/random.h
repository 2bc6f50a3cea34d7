#pragma once

#include <cstdint>

// The engine's own random numbers. Some rewards are drawn from the save's seed instead. Equal seeds give
// equal numbers.
void SeedRandom(std::uint64_t seed);

// Returns a number from `min` up to, but not including, `max`; or `min` if both are equal.
int RandomInt(int min, int max);
// Returns a number from `min` to `max`, both included.
float RandomFloat(float min, float max);

// Returns a random item of the list, which must not be empty.
template <class List>
auto RandomItem(const List& list) {
    return list[RandomInt(0, static_cast<int>(list.size()))];
}

// Spreads its draws evenly: each lands far from the latest ones. Things that get their places from it cover
// the whole range instead of crowding together.
class RandomSpread {
public:
    float Draw(float min, float max);

private:
    // Where the last draw was between `min` and `max`, from 0 to 1. Negative before the first draw.
    double share = -1;
};
