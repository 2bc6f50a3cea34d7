#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/objects/routine.h"
#include "records/player/resources.h"

// Returns what an entry of the server's list pays, or nothing if it cannot be read. For gold, the amount is
// in hours.
std::optional<ResourceAmount> ReadWorldBossPrize(const std::string& resource, const std::string& amount);

// Call this when saving the score of a finished fight: from then on, its prize is owed (owed_prizes.h).
void OweWorldBossPrize();
bool IsWorldBossPrizeOwed();
// Asks the server for one prize that is owed, pays and saves it, and calls `paid`. If the server gives no
// readable answer, the prize stays owed.
Routine PayWorldBossPrize(std::function<void(const ResourceAmount&)> paid);
// Pays all owed prizes when the player is back on the main screen, and shows them there.
Routine CatchUpOnWorldBossPrizes();
