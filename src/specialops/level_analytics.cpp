#include "specialops/level_analytics.h"

#include <fmt/format.h>

#include "framework/text_pieces.h"
#include "platform/services/analytics.h"
#include "player/feature_time_tracker.h"
#include "records/specialops/special_ops.h"

namespace {

constexpr int labelledZones = 5, labelledLevels = 10;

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
    std::string_view id = level.ID;  // "IM1_Z2_L4"
    const char* map = TakePiece(id, '_') == "IM1" ? "USA" : "Default";
    const std::string zone = LabelPart(TakePiece(id, '_'), 'Z', labelledZones);
    const std::string number = LabelPart(TakePiece(id, '_'), 'L', labelledLevels);
    SendDesignEvent(
        fmt::format("{}:{}:{}_Zone_{}_{}{}", NameFeature(level), what, map, zone, number, ending));
}

std::string LabelNumber(int number, int most) {
    return number >= 1 && number <= most ? fmt::format("{:02}", number) : "Default";
}

void StartTrackingLevel(const InteractiveLevelSO& level) { StartTrackingFeature(NameFeature(level)); }

void StopTrackingLevel(const InteractiveLevelSO& level) { StopTrackingFeature(NameFeature(level)); }
