#include "startup/loading/initial_check_action.h"

#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "framework/number_text.h"
#include "framework/remote_config_manager.h"
#include "platform/application.h"
#include "platform/log.h"
#include "platform/preferences.h"
#include "platform/web.h"
#include "records/preference_names.h"
#include "startup/loading/persistent_managers_loader.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/client_server_connection.h"
#include "startup/server/server_error_manager.h"
#include "startup/services/outside_services.h"
#include "startup/settings/consent_dialogs.h"
#include "startup/settings/frame_rate.h"

namespace {

constexpr const char* adsExplanation =
    "When enabled, you'll see ads that are more relevant to you. "
    "Otherwise, you will still receive ads, but they will no longer be tailored towards you.";

constexpr int maximumPolls = 30;
constexpr float secondsBetweenPolls = 0.1f;

bool AreServicesReady() {
    const auto* attribution = Singleton<AttributionStartupScript>::get();
    return attribution && attribution->IsReady();
}

// A version that cannot be read does not count as outdated, so that it locks nobody out.
bool IsAppOutdated() {
    int wanted = 0, own = 0;
    const std::string wantedText = RemoteConfigManager::GetValue("Game_Version").text;
    if (!ReadInt(wantedText, wanted) || !ReadInt(TheApplication().version, own)) {
        LogWarning("No whole number as the game's version: \"" + wantedText + "\"");
        return false;
    }
    return own < wanted;
}

void ShowWrongVersionGUI() { CreateScreen("Wrong version"); }

}  // namespace

void InitialCheckAction::Wake() {
    ApplyFrameRate();
    TheApplication().keepsScreenOn = true;
}

void InitialCheckAction::Repeat() {
    StopAllRoutines();
    StartRoutine(CheckVersion());
}

Routine InitialCheckAction::CheckVersion() {
    do {
        co_await Frames(1);
        for (const Scene* scene : GetLoadedScenes()) {
            if (scene->name != "Loading") UnloadScene(scene->name);
        }
    } while (!AcceptedScenes());

    if (auto* earlier = Singleton<PersistentManagersLoader>::get()) Destroy(earlier->GetObject());
    startLoadingSequence->LoadPersistentManagersLoader();
    RepeatLoadData();
}

bool InitialCheckAction::AcceptedScenes() {
    for (const Scene* scene : GetLoadedScenes()) {
        if (scene->name == "Loading" || scene->name == "PersistentManagersLoader") continue;
        LogInfo("Still there: " + scene->name);
        return false;
    }
    return true;
}

void InitialCheckAction::RepeatLoadData() {
    loadDataCoroutine.Stop();
    loadDataCoroutine = StartRoutine(StartDataLoading());
}

Routine InitialCheckAction::StartDataLoading() {
    co_await Until([] { return Singleton<RemoteConfigManager>::get() != nullptr; });
    for (int polls = 0; !AreServicesReady(); ++polls) {
        if (polls == maximumPolls) {
            Repeat();
            co_return;
        }
        co_await Seconds(secondsBetweenPolls);
    }

    if (!preferences::Has(preferences::consentAsked)) {
        co_await AskForConsent(adsExplanation);
        // Only remembers that the player was asked. The consent service keeps the answer.
        preferences::SetText(preferences::consentAsked, "True");
    }

    auto* configuration = Singleton<RemoteConfigManager>::get();
    configuration->InitializeRemoteConfig();
    for (int polls = 0; !configuration->RemoteConfigLoaded(); ++polls) {
        if (polls == maximumPolls) {
            RepeatLoadData();
            co_return;
        }
        co_await Seconds(secondsBetweenPolls);
    }

    ClientServerConnection::serverUrlGetter->Url() = RemoteConfigManager::GetValue("Server_Url").text;
    if (accountID) accountID->text = "ID " + ClientServerConnection::PublicID();
    co_await ClientServerConnection::GetUser([this](bool exists) { doesUserExist = exists; },
                                             [this](bool successful) { requestSuccesful = successful; });
    if (IsAppOutdated()) {
        ShowWrongVersionGUI();
        co_return;
    }
    if (!IsInternetReachable()) {
        co_await Until(IsInternetReachable);
        RepeatLoadData();
        co_return;
    }
    if (auto* errors = Singleton<ServerErrorManager>::get()) errors->ShowGUI(false);
    PersistencyManager::get()->LoadAll();
    StopAllRoutines();
}
