#pragma once

#include <functional>

#include "engine/objects/routine.h"
#include "records/cards/cards.h"
#include "records/modes/dungeons.h"
#include "records/modes/zombie_king_summon_data.h"
#include "records/player/resources.h"

// What a win of this level pays as far as the game knows, with the player's bonuses.
ResourceAmount GetLevelReward(const LevelDungeonSO& dungeon, int level);

// The zombie king's cards at these odds. Gives them to nobody.
Cards DrawKingsCards(const ZombieKingDungeonSO& dungeon, const ZombieKingSummonData& summonData);

// Goes with the key that a run against the king takes (owed_prizes.h).
void OweKingsCards(int round);
// Asks the server, draws, pays and saves. `paid` hears of the cards; not if nothing is owed or nobody
// answers.
Routine PayKingsCards(const ZombieKingDungeonSO& dungeon, std::function<void(const Cards&)> paid);
// The same on the main screen. What the server refuses there too is given up; what is cut off stays owed.
Routine CatchUpOnKingsCards(const ZombieKingDungeonSO& dungeon, std::function<void(const Cards&)> paid);
