#pragma once

#include <string>
#include <string_view>

// Writes one line to the log. Errors are for what a developer must look at: after one, `expect no errors`
// fails in a play script. Colour marks like <color=red> are for developers' consoles, and are left out here.
void LogInfo(std::string_view line);
void LogWarning(std::string_view line);
void LogError(std::string_view line);

int CountLoggedErrors();
void RememberEarlierErrors(int count);  // errors that a play script's game logged before it restarted
std::string GetLastLoggedError();
