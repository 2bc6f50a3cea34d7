#pragma once

#include "framework/idle_number.h"

// The way to the player's own numbers on the weekly leaderboards (`Shared<RankableVariablesSO>()`). Every
// save takes them to the server, and the weekly reset sets them to 0.
struct RankableVariablesManager {
    static void AddMinedTile(int value);
    static void AddPopulation(int value);
    static void AddWorldBossScore(int value);
    static void SetWorldBossRecordDmg(IdleNumber value);  // only what is more than the record
};
