#pragma once

#include <optional>
#include <string>

// What play scripts do to a fight. Each answers why it could not, or nothing.

// Puts so much of a resource, by its name in content, into the player's wallet.
std::string GiveResource(const std::string& name, std::optional<double> amount);

// Puts the player at a round and stage of his difficulty, "3-7", where a first wave comes.
std::string GoToStage(const std::string& place);
// "off" halts the fight as a lesson does, "on" lets it go on.
std::string SetMotion(const std::string& state);
std::string SetGameSpeed(const std::string& speed);
std::string LetSoldierFall();
