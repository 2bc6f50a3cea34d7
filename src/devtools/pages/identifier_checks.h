#pragma once

#include <string>
#include <vector>

class GlobalLevelDifficultySO;

// Logs whether the difficulty has all its rounds, and each round its bosses and odds. What lacks is an error.
void DifficultyChecker(const GlobalLevelDifficultySO& difficulty);

// Logs every ID that stands more than once in the list: a save could not tell those apart.
void CheckDuplicates(const std::vector<std::string>& ids, const std::string& listName);
