#pragma once

// The rules and the screen of each dungeon, for a scene that has a battlefield, a timeline and skills.
void BuildBossRush();
void BuildGoldRush();
void BuildZombieKing();
