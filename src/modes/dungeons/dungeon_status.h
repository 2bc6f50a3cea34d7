#pragma once

class DungeonSO;

// How a run ended. The device keeps it until the main screen has heard of it.
enum class DungeonStatus { Nothing = 0, Finished = 1, Failed = 3 };

DungeonStatus GetDungeonStatus(const DungeonSO& dungeon);
// Reaches the disk with a save, which it forces: together with the reward, or with what quests have counted.
void SetDungeonStatus(const DungeonSO& dungeon, DungeonStatus status);
