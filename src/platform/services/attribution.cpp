#include "platform/services/attribution.h"

#include <fmt/format.h>

#include "platform/services/stand_in.h"

namespace {
StandIn service("attribution");
AttributionSettings settings;
}  // namespace

void PrepareAttribution(AttributionSettings wanted) { settings = std::move(wanted); }
void SetAttributionUser(const std::string& userId) { service.Note("user " + userId); }
void SetUninstallToken(const std::string&) { service.Note("uninstall token set"); }

void StartAttribution() {
    service.Note("start");
    if (!settings.conversionData) return;
    service.Answer([](const ServiceOutcome& outcome) {
        if (outcome.IsCompleted()) {
            settings.conversionData("didReceiveConversionData", "{\"af_status\":\"Organic\"}");
        } else {
            settings.conversionData("didReceiveConversionDataWithError", outcome.error);
        }
    });
}

void SendAttributionEvent(const std::string& name, const ServiceFields& values) {
    service.Note(name, values);
}

void SendAdRevenue(const AdRevenue& revenue) {
    service.Note(fmt::format("revenue {} {} from {} by {}", revenue.amount, revenue.currency, revenue.network,
                             revenue.mediation),
                 revenue.details);
}
