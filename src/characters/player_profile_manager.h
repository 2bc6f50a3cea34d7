#pragma once

#include <string>

// The player's name and what his heroes add up to.
namespace PlayerProfileManager {

// Takes the name without its blanks, "Soldier" when nothing is left of it, and saves.
void Rename(std::string typed);
// The levels of all heroes whom he owns.
int CountTotalLevels();

}  // namespace PlayerProfileManager
