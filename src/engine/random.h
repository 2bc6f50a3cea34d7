#pragma once

#include <cstdint>

// The engine's own random numbers, for all that only has to look alive: spread, lanes, picks of sounds. What
// the player gets comes from the seeded source of his save instead. Equal seeds give equal games.
void SeedRandom(std::uint64_t seed);

// From `min` up to but without `max`; `min` when both are equal.
int RandomInt(int min, int max);
// Both ends included.
float RandomFloat(float min, float max);

// Of a list that is not empty.
template <class List>
auto RandomItem(const List& list) {
    return list[RandomInt(0, static_cast<int>(list.size()))];
}

// Draws that are each as likely as the others, but lie far from those just before: what takes its places from
// them falls everywhere.
class RandomSpread {
public:
    float Draw(float min, float max);

private:
    double share = -1;  // of the way from `min` to `max`; negative before the first draw
};
