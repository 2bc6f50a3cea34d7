#pragma once

#include "platform/services/service.h"

// Finds out which advertisement brought the player here. To show what that was worth, the game reports what
// the player does, and what the videos earn.

struct AttributionSettings {
    std::string developerKey, appIdentifier;
    bool isDebug = false;
    // Called with a name like "didReceiveConversionData" and a text. May be empty.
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
