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

// A run against the king takes its key before the server has said what it is worth. Until the cards are paid
// the device remembers the round that was reached, so that a run which is cut off there is paid later.
void OweKingsCards(int round);
// Asks the server, draws, pays and saves. `paid` hears of the cards; not if nothing is owed or nobody
// answers.
Routine PayKingsCards(const ZombieKingDungeonSO& dungeon, std::function<void(const Cards&)> paid);
// The same for the last time: whatever the server does, it does not trouble every start from now on.
Routine CatchUpOnKingsCards(const ZombieKingDungeonSO& dungeon, std::function<void(const Cards&)> paid);
