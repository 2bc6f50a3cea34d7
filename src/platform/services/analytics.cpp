#include "platform/services/analytics.h"

#include <fmt/format.h>

#include "platform/services/stand_in.h"

namespace {
StandIn service("analytics");
bool isStarted = false;
}  // namespace

void StartAnalytics() { isStarted = true; }

void SendDesignEvent(const std::string& id, std::optional<double> value, const ServiceFields& fields) {
    if (!isStarted) return;
    std::string line = id;
    if (value) line += fmt::format(" = {}", *value);
    service.Note(std::move(line), fields);
}
