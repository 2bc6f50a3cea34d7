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
// Asks the server what this run is worth, draws, pays and saves. `paid` hears of the cards; not if nobody
// answers.
Routine PayKingsCards(const ZombieKingDungeonSO& dungeon, int round, std::function<void(const Cards&)> paid);
// The same on the main screen for all that are owed. There the player hears nothing of a server that fails.
Routine CatchUpOnKingsCards(const ZombieKingDungeonSO& dungeon, std::function<void(const Cards&)> paid);
