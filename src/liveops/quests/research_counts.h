#pragma once

#include "records/player/player.h"
#include "records/upgrades/research.h"

// For missions and quests that ask for research: counts all levels that the player has ever completed.
inline int SumResearchLevels() {
    int levels = 0;
    for (const auto& research : GetPlayerData()->researchInstances) levels += research->levelResearch;
    return levels;
}
