#include "startup/services/outside_services.h"

#include <fmt/format.h>

#include "engine/keys.h"
#include "platform/application.h"
#include "platform/log.h"
#include "platform/services/analytics.h"
#include "platform/services/attribution.h"
#include "platform/services/crash_reports.h"
#include "platform/services/performance.h"
#include "platform/services/push_messages.h"
#include "platform/services/social.h"
#include "startup/scenes/game_modes.h"
#include "startup/server/client_server_connection.h"
#include "startup/services/build_settings.h"

namespace {

// Logs how an asynchronous call of the messaging service ended.
ServiceAnswer LogOutcomeOf(const std::string& label) {
    return [label](const ServiceOutcome& outcome) {
        if (outcome.kind == ServiceOutcome::Kind::Cancelled) {
            LogInfo(label + " canceled.");
        } else if (outcome.kind == ServiceOutcome::Kind::Failed) {
            LogInfo(label + " encounted an error.");
            const std::string code = outcome.errorCode ? fmt::format("Error.{}: ", outcome.errorCode) : "";
            LogInfo(code + outcome.error);
        } else {
            LogInfo(label + " completed");
        }
    };
}

void OnMessageReceived(const PushMessage& message) {
    LogInfo("Received a new message");
    if (message.hasNotification) {
        LogInfo("title: " + message.title);
        LogInfo("body: " + message.body);
        if (!message.channelId.empty()) LogInfo("android channel_id: " + message.channelId);
    }
    if (!message.from.empty()) LogInfo("from: " + message.from);
    if (!message.link.empty()) LogInfo("link: " + message.link);
    if (!message.data.empty()) LogInfo("data:");
    for (const auto& [key, value] : message.data) LogInfo("  " + key + ": " + value);
}

void OnTokenReceived(const std::string& /*token*/) { LogInfo("Received a registration token"); }

}  // namespace

// --- Attribution ---

void AttributionStartupScript::Start() {
    AttributionSettings settings = {
        GetBuildSettings().attributionDeveloperKey, GetBuildSettings().attributionAppId, isDebug, {}};
    if (getConversionData) {
        settings.conversionData = [](const std::string& what, const std::string& text) {
            LogInfo(what + " " + text);
        };
    }
    PrepareAttribution(std::move(settings));

    isReady = false;
    CheckPushDependencies([self = Ref(*this)](const ServiceOutcome& outcome) {
        if (!self) return;
        if (outcome.IsCompleted()) return self->StartServices();
        LogError("Could not resolve all dependencies: " + outcome.error);
    });
}

void AttributionStartupScript::StartServices() {
    const std::string player = ClientServerConnection::PublicID();
    SetAttributionUser(player);
    SetCrashReportUser(player);
    SetCrashCollection(CrashCollection::On);
    LogInfo("Customer ID setted");
    listener = AddPushListener({.messageReceived = {}, .tokenReceived = [](const std::string& token) {
                                    LogInfo("A registration token arrived");
                                    SetUninstallToken(token);
                                }});
    StartAttribution();
    SendAttributionEvent("app_started");
    isReady = true;
}

void AttributionStartupScript::Destroyed() { RemovePushListener(listener); }

// --- Messages to all players ---

void PushMessagingManager::Start() {
    topic = GetBuildSettings().messagingTopic;
    CheckPushDependencies([self = Ref(*this)](const ServiceOutcome& outcome) {
        if (!self) return;
        if (outcome.IsCompleted()) return self->InitializeMessaging();
        LogError("Could not resolve all dependencies: " + outcome.error);
    });
}

void PushMessagingManager::InitializeMessaging() {
    listener = AddPushListener({OnMessageReceived, OnTokenReceived});
    SubscribeToTopic(topic, LogOutcomeOf("SubscribeAsync"));
    LogInfo("Messaging initialized");
    RequestPushPermission(LogOutcomeOf("RequestPermissionAsync"));
}

void PushMessagingManager::Update() {
    // In a side mode, quitting may cost the player a ticket, or energy.
    if (WasKeyPressed("Back") && (!IsInSideMode() || quitting.IsMade("Press again to close the game!")))
        TheApplication().quits = true;
}

void PushMessagingManager::Destroyed() { RemovePushListener(listener); }

void PushMessagingManager::ToggleTokenOnInit() {
    SetRegistersTokenAtStart(!RegistersTokenAtStart());
    LogInfo(fmt::format("Set TokenRegistrationOnInitEnabled to {}", RegistersTokenAtStart()));
}

// --- Other services ---

void SocialSdkManager::ReportActivation() {
    if (IsSocialStarted()) {
        ReportAppActivation();
    } else {
        StartSocial(ReportAppActivation);
    }
}

void SocialSdkManager::SendCompletedTutorialEvent() {
    SendSocialEvent("fb_mobile_tutorial_completion", {{"fb_content_id", "First ATK Improves"},
                                                      {"fb_description", "First ATK Improves"},
                                                      {"fb_success", "1"}});
}

Routine PerformanceTelemetryManager::StartTuner() {
    co_await EndOfFrame();
    const int code = StartPerformanceTelemetry(
        [](const std::string& request) { LogInfo("Telemetry uploaded with request name: " + request); });
    LogInfo(fmt::format("Telemetry started with code {}", code));
}

void HighPerformanceMode::Start() {
    const std::string fault = RequestHighPerformance();
    if (!fault.empty()) LogWarning("Failed to request high performance mode: " + fault);
}
