#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/objects/routine.h"
#include "records/player/resources.h"

// What the first entry of the server's list pays; gold is told there in hours.
std::optional<ResourceAmount> ReadWorldBossPrize(const std::string& resource, const std::string& amount);

// Goes with the score of a try that was fought to its end (owed_prizes.h).
void OweWorldBossPrize();
bool IsWorldBossPrizeOwed();
// Asks the server for each prize that is owed, pays and saves it, and tells `paid`. Ends at the first that
// gets no readable answer; it stays owed.
Routine PayWorldBossPrizes(std::function<void(const ResourceAmount&)> paid);
// The same on the main screen, where they are shown.
Routine CatchUpOnWorldBossPrizes();
