#pragma once

class DungeonSO;

// How a run ended. The device remembers it until the main screen has dealt with it.
enum class DungeonStatus { Nothing = 0, Finished = 1, Failed = 3 };

DungeonStatus GetDungeonStatus(const DungeonSO& dungeon);
// Forces a save, and stores the status only together with it. So the stored status always matches the reward
// or the quest progress in that save.
void SetDungeonStatus(const DungeonSO& dungeon, DungeonStatus status);
