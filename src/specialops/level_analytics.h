#pragma once

#include <string>
#include <string_view>

class InteractiveLevelSO;

// "SOPS" or "SOPS_SURVIVAL": the family of the level's events, and the name of its play time.
std::string NameFeature(const InteractiveLevelSO& level);
// "SOPS:FAIL:USA_Zone_02_04" and then `ending`.
void SendLevelAnalyticsEvent(const InteractiveLevelSO& level, std::string_view what,
                             std::string_view ending = {});
// "03" from 1 to `most`, and "Default" for all others.
std::string LabelNumber(int number, int most);

void StartTrackingLevel(const InteractiveLevelSO& level);
void StopTrackingLevel(const InteractiveLevelSO& level);
