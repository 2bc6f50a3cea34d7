#pragma once

#include <optional>
#include <string>

#include "engine/objects/object.h"
#include "framework/seed_rng.h"

// Owns the seeded random numbers, which decide for example which cards the player draws, what chests and
// dungeons pay, and how large a wave is. It survives scene changes.
class VariablesValidationManager : public Component {
public:
    // Restarts the sequence of this seed from its beginning. Called whenever a save is loaded.
    void SetSeed(int seedNumber);
    // Returns one of a hundred evenly spaced numbers from `min` to `max`, both included. Until a seed is set,
    // the engine's random numbers are used instead.
    int GetRandomIntValue(int min, int max);
    // Returns the seed as it is written to saves.
    std::string GetSeedString() const { return std::to_string(RandomSeedNumber); }

private:
    int RandomSeedNumber = 0;
    std::optional<SeedRng> RandomSeed;
};

// Calls the manager's function of the same name. Without a manager, the engine's random numbers are used.
int GetRandomIntValue(int min, int max);
