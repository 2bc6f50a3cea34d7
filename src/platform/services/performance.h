#pragma once

#include <functional>
#include <string>

// Asks the system to run fast rather than long. Answers why it cannot, or nothing.
std::string RequestHighPerformance();

// Measures how smoothly the game runs, for the system's tuning. `uploaded` hears the name of each report.
// Answers the service's code; 0 is well.
int StartPerformanceTelemetry(std::function<void(const std::string& request)> uploaded);
