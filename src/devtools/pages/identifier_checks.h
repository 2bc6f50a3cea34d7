#pragma once

#include <string>
#include <vector>

class GlobalLevelDifficultySO;

// Logs an error if the difficulty lacks rounds, or if one of its rounds lacks bosses or odds.
void DifficultyChecker(const GlobalLevelDifficultySO& difficulty);

// Logs every ID that is in the list more than once. A save could not tell such entries apart.
void CheckDuplicates(const std::vector<std::string>& ids, const std::string& listName);
