#pragma once

#include "specialops/run/horde_human.h"

// Decides when a survivor appears, and counts the rescued ones.
class HordeHumanManager : public Component {
public:
    int maxHumanSpawns = 10;
    float HumanSpawnRate = 0.12f;
    int spawnedHumans = 0, humansSaved = 0;
    Ref<HordeHuman> waitingHuman;  // there is never more than one

    // Creates a survivor, but only sometimes. `furnish` adds the mode's kind of survivor.
    void SpawnHuman(Vec2 place, const Template& furnish);
};
