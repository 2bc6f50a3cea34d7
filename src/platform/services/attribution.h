#pragma once

#include "platform/services/service.h"

// Tells which advertisement brought the player here, and what that was worth.

struct AttributionSettings {
    std::string developerKey, appIdentifier;
    bool isDebug = false;
    // Called with "didReceiveConversionData" and the like and a text; none: not wanted.
    std::function<void(const std::string& what, const std::string& text)> conversionData;
};
void PrepareAttribution(AttributionSettings settings);
void SetAttributionUser(const std::string& userId);
void SetUninstallToken(const std::string& token);
void StartAttribution();
void SendAttributionEvent(const std::string& name, const ServiceFields& values = {});

struct AdRevenue {
    std::string network, mediation, currency = "USD";
    double amount = 0;
    ServiceFields details;
};
void SendAdRevenue(const AdRevenue& revenue);
