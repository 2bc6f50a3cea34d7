#pragma once

#include <functional>

#include "engine/objects/routine.h"
#include "records/cards/cards.h"
#include "records/modes/dungeons.h"
#include "records/modes/zombie_king_summon_data.h"
#include "records/player/resources.h"

// Returns what winning this level pays, as far as the game knows: the server may name another amount.
ResourceAmount GetLevelReward(const LevelDungeonSO& dungeon, int level);

// Draws the zombie king's cards at these odds, but does not give them to the player.
Cards DrawKingsCards(const ZombieKingDungeonSO& dungeon, const ZombieKingSummonData& summonData);

// Call this when a run against the king uses up its key: its cards are owed from then on (owed_prizes.h).
void OweKingsCards(int round);
// Asks the server what this run is worth, draws the cards, pays and saves. Then calls `paid` with the cards.
// If the server does not answer, `paid` is not called.
Routine PayKingsCards(const ZombieKingDungeonSO& dungeon, int round, std::function<void(const Cards&)> paid);
// Like `PayKingsCards`, but for all runs that are still owed, and without an error message if the server
// fails. For the main screen.
Routine CatchUpOnKingsCards(const ZombieKingDungeonSO& dungeon, std::function<void(const Cards&)> paid);
