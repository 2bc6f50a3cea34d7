#pragma once

#include "framework/idle_number.h"

// Changes the player's numbers of this week for the leaderboards (`Shared<RankableVariablesSO>()`). They
// reach the server as part of his save, and the weekly reset sets them to 0.
struct RankableVariablesManager {
    static void AddMinedTile(int value);
    static void AddPopulation(int value);
    static void AddWorldBossScore(int value);
    static void SetWorldBossRecordDmg(IdleNumber value);  // does nothing unless it beats the record
};
