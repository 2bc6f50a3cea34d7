#include "specialops/level_analytics.h"

#include <fmt/format.h>

#include "platform/services/analytics.h"
#include "player/feature_time_tracker.h"
#include "records/specialops/special_ops.h"

namespace {

constexpr int labelledZones = 5, labelledLevels = 10;

// Cuts the next part off an ID like "IM1_Z2_L4".
std::string_view TakePart(std::string_view& id) {
    const std::string_view part = id.substr(0, id.find('_'));
    id.remove_prefix(std::min(id.size(), part.size() + 1));
    return part;
}

std::string LabelPart(std::string_view part, char letter, int most) {
    int number = most;
    while (number > 0 && part != fmt::format("{}{}", letter, number)) --number;
    return LabelNumber(number, most);
}

}  // namespace

std::string NameFeature(const InteractiveLevelSO& level) {
    return level.isSurvival ? "SOPS_SURVIVAL" : "SOPS";
}

void SendLevelAnalyticsEvent(const InteractiveLevelSO& level, std::string_view what,
                             std::string_view ending) {
    std::string_view id = level.ID;
    const char* map = TakePart(id) == "IM1" ? "USA" : "Default";
    const std::string zone = LabelPart(TakePart(id), 'Z', labelledZones);
    const std::string number = LabelPart(TakePart(id), 'L', labelledLevels);
    SendDesignEvent(
        fmt::format("{}:{}:{}_Zone_{}_{}{}", NameFeature(level), what, map, zone, number, ending));
}

std::string LabelNumber(int number, int most) {
    return number >= 1 && number <= most ? fmt::format("{:02}", number) : "Default";
}

void StartTrackingLevel(const InteractiveLevelSO& level) { StartTrackingFeature(NameFeature(level)); }

void StopTrackingLevel(const InteractiveLevelSO& level) { StopTrackingFeature(NameFeature(level)); }
