#pragma once

#include <functional>
#include <string>

// Asks the system to favour speed over battery life. If that is impossible, returns the reason.
std::string RequestHighPerformance();

// Measures how smoothly the game runs, for the system's tuning. `uploaded` gets the name of each report.
// Returns the service's code; 0 means success.
int StartPerformanceTelemetry(std::function<void(const std::string& request)> uploaded);
