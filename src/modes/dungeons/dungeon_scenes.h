#pragma once

// These build the rules and the screen of each dungeon, in a scene that has a battlefield, a timeline and
// skills.
void BuildBossRush();
void BuildGoldRush();
void BuildZombieKing();
