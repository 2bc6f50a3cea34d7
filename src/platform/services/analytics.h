#pragma once

#include <optional>

#include "platform/services/service.h"

// Counts what players do. Events before `StartAnalytics` are dropped.
void StartAnalytics();
void SendDesignEvent(const std::string& id, std::optional<double> value = {},
                     const ServiceFields& fields = {});
