#include "platform/services/social.h"

#include "platform/services/stand_in.h"

namespace {
StandIn service("social");
bool isStarted = false;
}  // namespace

bool IsSocialStarted() { return isStarted; }

void StartSocial(std::function<void()> started) {
    service.Answer([started = std::move(started)](const ServiceOutcome& outcome) {
        if (!outcome.IsCompleted()) return;
        isStarted = true;
        started();
    });
}

void ReportAppActivation() { service.Note("app activated"); }

void SendSocialEvent(const std::string& name, const ServiceFields& parameters) {
    service.Note(name, parameters);
}
