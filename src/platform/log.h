#pragma once

#include <string>
#include <string_view>

// One line to the log. Errors are what a developer must look at: a play test fails when one was logged.
// Colour marks like <color=red> are for developers' consoles and are left out here.
void LogInfo(std::string_view line);
void LogWarning(std::string_view line);
void LogError(std::string_view line);

int CountLoggedErrors();
void RememberEarlierErrors(int count);  // of a play script's game before its restart
std::string GetLastLoggedError();
