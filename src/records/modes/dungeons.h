#pragma once

#include "engine/objects/event.h"
#include "framework/instance.h"

class DungeonInstance;

// Boss rush, gold rush, zombie king.
class DungeonSO : public ModelSO<DungeonInstance> {};

class DungeonInstance : public Instance<DungeonSO> {
public:
    std::string record = "0", selectedRecord = "0";  // levels, as each dungeon writes them
    int adCount = 0;                                 // entries for a video today
    bool unlocked = false;
};

// The main screen is back from a dungeon, and its record is written.
Event<>& OnUpDungeon();

// A run was won, or the king was tried, and it is paid. Raised on the main screen, where quests count them.
Event<>& OnBossRushCompleted();
Event<>& OnGoldRushCompleted();
Event<>& OnZombieKingCompleted();
