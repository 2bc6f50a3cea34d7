#pragma once

#include "platform/services/service.h"

// A social network that players may come from.
bool IsSocialStarted();
void StartSocial(std::function<void()> started);
void ReportAppActivation();
void SendSocialEvent(const std::string& name, const ServiceFields& parameters);
