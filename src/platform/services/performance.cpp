#include "platform/services/performance.h"

#include "platform/services/stand_in.h"

namespace {
StandIn service("performance");
}

std::string RequestHighPerformance() {
    if (service.mood != StandIn::Mood::Works) return "the power service does not answer";
    service.Note("high performance");
    return {};
}

int StartPerformanceTelemetry(std::function<void(const std::string& request)> uploaded) {
    if (service.mood != StandIn::Mood::Works) return 1;
    service.Answer([uploaded = std::move(uploaded)](const ServiceOutcome&) { uploaded("generation"); });
    return 0;
}
