#pragma once

#include <cstdint>

// The engine's own random numbers, for all that only has to look alive: spread, lanes, picks of sounds. What
// the player gets comes from the seeded source of his save instead. Equal seeds give equal games.
void SeedRandom(std::uint64_t seed);

// From `min` up to but without `max`; `min` when both are equal.
int RandomInt(int min, int max);
// Both ends included.
float RandomFloat(float min, float max);
// From 0 to 1, each as likely, but far from the draws just before it: whoever picks looks by it gets a crowd
// in which hardly anybody meets his double.
float RandomFloatApart();
