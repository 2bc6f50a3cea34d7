#include "startup/server/server_error_manager.h"

#include "engine/objects/scenes.h"
#include "platform/application.h"
#include "savecodec/optimized_persistence_manager.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/connection_loss_reporter_manager.h"
#include "startup/server/connectivity.h"

namespace {

constexpr int timeoutsForgiven = 2;
constexpr float secondsBetweenTries = 60;

}  // namespace

void ServerErrorManager::SetError(const std::string& errorCode) {
    if (graveError && isShowing) return;
    graveError = false;
    errorCodeString = errorCode;
    if (auto* clouds = Singleton<ClientServerContainerController>::get()) clouds->HideContainer();
    if (errorCode == "200") {
        timeoutCounter = 0;
        ShowGUI(false);
    } else if (errorCode == "408") {
        SetText408Error();
        if (++timeoutCounter <= timeoutsForgiven) return;
        SetText500Error();
        ShowGUI(true);
    } else if (errorCode == "503") {
        SetText503Error();
        StartRoutine(CloseApp());
        ShowGUI(true);
    } else if (errorCode != "202" && errorCode != "405") {
        SetText500Error();
        ShowGUI(true);
    }
    if (IsStuck()) OnStuck.Raise();
}

void ServerErrorManager::SetText(const std::string& title, const std::string& body) {
    graveError = true;
    errorTitle = title;
    errorCodeText = body;
}

void ServerErrorManager::SetText408Error() {
    SetText("CONNECTION TIMEOUT",
            "Connection unstable. Please check your network connection and try it again.");
    buttonText = "Retry";
}

void ServerErrorManager::SetText500Error() {
    SetText("UNREACHABLE SERVER",
            "Cannot reach server. Please check your network connection and try it again.");
}

void ServerErrorManager::SetText503Error() {
    SetText("MAINTENANCE", "Our servers are under maintenance. Plaease try it again later.");
}

Routine ServerErrorManager::CloseApp() {
    co_await Seconds(timeToForceLeave);
    TheApplication().quits = true;
}

// --- The button ---

void ServerErrorManager::ButtonPressed() {
    if (auto* reports = Singleton<ConnectionLossReporterManager>::get()) reports->CreateReportString();
    if (errorCodeString == "503") {
        TheApplication().quits = true;
        return;
    }
    ShowGUI(false);
    graveError = false;
    ForceSaveAll();  // now that the panel is closed, this also reaches the server
    if (errorCodeString != "408") RestartGame();
}

Routine ServerErrorManager::TryAgainWhileLoading() {
    for (;;) {
        co_await RealSeconds(secondsBetweenTries);
        if (IsStuck() && IsSceneLoaded("Loading")) RestartGame();
    }
}

void ServerErrorManager::RestartGame() {
    if (auto* codec = Singleton<OptimizedPersistenceManager>::get()) codec->firstTimeDataLoaded = false;
    LoadSceneAlone("Loading");
}

void RaiseServerError(const std::string& errorCode) {
    if (auto* errors = Singleton<ServerErrorManager>::get()) errors->SetError(errorCode);
}

bool IsServerLost() {
    const auto* errors = Singleton<ServerErrorManager>::get();
    return errors && errors->IsShowing();
}

bool IsBeginningAnew() {
    const auto* errors = Singleton<ServerErrorManager>::get();
    return IsSceneLoaded("Loading") || (errors && errors->IsStuck());
}
