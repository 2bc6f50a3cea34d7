#pragma once

#include <optional>
#include <string>

#include "engine/objects/object.h"
#include "framework/seed_rng.h"

// Owns the seeded random numbers that decide what the player gets and meets. Lives through scene changes.
class VariablesValidationManager : public Component {
public:
    // Starts the seed's sequence from its beginning, as every load does.
    void SetSeed(int seedNumber);
    // One of a hundred evenly spaced numbers from `min` to `max`, both included: clamp before indexing a
    // list. Until a seed is set, the engine's random numbers stand in.
    int GetRandomIntValue(int min, int max);
    // The seed as saves carry it.
    std::string GetSeedString() const { return std::to_string(RandomSeedNumber); }

private:
    int RandomSeedNumber = 0;
    std::optional<SeedRng> RandomSeed;
};

// The same from anywhere; without a manager the engine's random numbers stand in.
int GetRandomIntValue(int min, int max);
