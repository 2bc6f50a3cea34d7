#pragma once

#include <string>

// The player's name, and the sum of his heroes' levels.
namespace PlayerProfileManager {

// Removes the spaces from the name, and saves it. If nothing is left, the name is "Soldier".
void Rename(std::string typed);
// Returns the levels of all heroes that the player owns, added up.
int CountTotalLevels();

}  // namespace PlayerProfileManager
