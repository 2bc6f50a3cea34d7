#pragma once

#include <string>
#include <string_view>

class InteractiveLevelSO;

// Returns "SOPS" or "SOPS_SURVIVAL": the first part of the level's events, and the name for its play time.
std::string NameFeature(const InteractiveLevelSO& level);
// Sends an event such as "SOPS:FAIL:USA_Zone_02_04", followed by `ending`.
void SendLevelAnalyticsEvent(const InteractiveLevelSO& level, std::string_view what,
                             std::string_view ending = {});
// Returns "03" for 3, and "Default" for numbers below 1 or above `most`.
std::string LabelNumber(int number, int most);

void StartTrackingLevel(const InteractiveLevelSO& level);
void StopTrackingLevel(const InteractiveLevelSO& level);
