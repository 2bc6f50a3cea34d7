#include <fmt/format.h>

#include "engine/objects/scenes.h"
#include "framework/number_text.h"
#include "platform/application.h"
#include "platform/device.h"
#include "platform/fingerprint.h"
#include "platform/log.h"
#include "platform/preferences.h"
#include "records/player/player.h"
#include "records/save_text.h"
#include "savecodec/optimized_persistence_manager.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/client_server_connection.h"
#include "startup/server/server_error_manager.h"
#include "startup/server/server_requests.h"

namespace {

constexpr int maximumAttempts = 3;
constexpr int userTimeoutSeconds = 5;

OptimizedPersistenceManager* Codec() { return Singleton<OptimizedPersistenceManager>::get(); }

StoredText ReadDeviceCopy() {
    const auto* saves = PersistencyManager::get();
    return saves ? saves->GetKeyFromPersistence(PersistencyManager::saveKey) : StoredText{};
}

// Keeps a save on the device, under this name, if the player does not go on with it.
void KeepLosingSave(const std::string& text, const std::string& name) {
    const auto* saves = PersistencyManager::get();
    if (saves && saves->persistenceImplementation) saves->persistenceImplementation->KeepBackup(text, name);
}

// An older game wrote fewer groups, but its last one is complete. Text after our own last group is ignored.
bool IsWholeSave(const std::string& text) {
    return IsSaveText(text) && (SaveGroups(text).count == saveGroupCount || text.ends_with(groupsSeparator));
}

// This preference identifies the last save that a server has stored, and that server.
constexpr const char* storedSave = "StoredSave";

std::string NameAtServer(const std::string& save) {
    return fmt::format("{} {}", Fingerprint(save), ClientServerConnection::serverUrlGetter->Url());
}

// The copy with more groups wins, whatever its date. The other one may lack its last groups because an older
// server does not know them, an answer was cut after a group, or a power loss left zeros on the disk.
//
// If both have the same number of groups, the later copy wins. That is the device's if the last upload
// failed, or if a backup was put back on the server. If the dates are equal too, the server's copy wins only
// if this server has stored the device's.
bool DoesDeviceCopyWin(const std::string& onDevice, const std::string& onServer) {
    const SaveGroups device(std::string_view(onDevice).substr(0, onDevice.find('\0'))), server(onServer);
    if (!IsSaveText(onDevice)) return false;
    if (device.count != server.count) return device.count > server.count;
    const auto atDevice = GetSaveTime(device), atServer = GetSaveTime(server);
    return atDevice > atServer ||
           (atDevice == atServer && preferences::GetText(storedSave) != NameAtServer(onDevice));
}

// Returns whether the server's copy has fewer groups than the device's, although it is later or has no date.
// Then its answer was probably cut, and the next one may be whole.
bool IsProbablyCut(const std::string& onServer, const std::string& onDevice) {
    const SaveGroups server(onServer), device(onDevice);
    const auto atServer = GetSaveTime(server);
    return server.count < device.count && (!atServer || atServer > GetSaveTime(device));
}

void BeginUpload(const std::string& text) {
    if (auto* codec = Codec()) codec->oldData = text;
}

void EndUpload(const std::string& text, const WebAnswer& answer) {
    if (answer.IsSuccess() && answer.text == saveStored)
        return preferences::SetText(storedSave, NameAtServer(text));
    // An empty answer comes from a server without a disk. It has the save for now, but may lose it, so the
    // device's copy still counts.
    if (answer.IsSuccess() && answer.text.empty()) return;
    // Otherwise, the upload failed, or something else answered, such as the login page of a hotel's network.
    // Make the next save upload again, even if nothing changes until then.
    if (auto* codec = Codec(); codec && codec->oldData == text) codec->oldData.clear();
}

// The seed is either the whole answer or the first value of a save.
std::string GetSeed(const std::string& answer) { return answer.substr(0, answer.find(attributesSeparator)); }

void SetNewPlayerSeed(const std::string& seed) {
    int number = 0;
    if (ReadInt(seed, number)) {
        if (auto* codec = Codec()) codec->newPlayerSeed = number;
        return;
    }
    LogError(fmt::format("{} experienced the error: \"{}\" is no seed", ClientServerConnection::PublicID(),
                         seed.substr(0, 40)));
    RaiseServerError("500");
}

void SetPlayerPrefs(const std::string& text) {
    if (auto* client = ClientServerConnection::get()) client->playerPrefs = text;
}

}  // namespace

Routine ClientServerConnection::GetUser(std::function<void(bool)> callback,
                                        std::function<void(bool)> requestSuccesful) {
    if (const auto* client = get(); client && client->IsAdminDevice() && !client->testServerUrl.empty()) {
        serverUrlGetter->Url() = client->testServerUrl;
    }
    for (int attempt = 1; attempt <= maximumAttempts; ++attempt) {
        const WebAnswer answer = co_await PostToServer("/api/Users/PlayerData/Get/PersistentData",
                                                       UserIdData{UserID()}, userTimeoutSeconds);
        // The login page of a hotel's network also has status 200, and so does half a save. If either were
        // taken for the save, the player could lose everything.
        const bool isUsable = answer.IsSuccess() && (answer.status != 200 || IsWholeSave(answer.text));
        if (!isUsable) {
            LogWarning(fmt::format("Network error: {}. Retrying {}/{}", DescribeFailure(answer), attempt,
                                   maximumAttempts));
            continue;
        }
        const StoredText device = ReadDeviceCopy();
        if (!device.isReadable) {
            // An unreadable save is not a missing one: do not replace this player with a new one.
            RaiseServerError("500");
            co_return;
        }
        if (answer.status == 202 || device.text.empty()) {
            if (answer.status == 200) KeepLosingSave(answer.text, "replaced");
            SetPlayerPrefs("");
            SetNewPlayerSeed(GetSeed(answer.text));
            callback(false);
            requestSuccesful(true);
            co_return;
        }
        if (answer.status == 200) {
            if (attempt < maximumAttempts && IsProbablyCut(answer.text, device.text)) {
                LogWarning(
                    fmt::format("The server's save lacks groups. Retrying {}/{}", attempt, maximumAttempts));
                continue;
            }
            const bool isSame = answer.text.starts_with(device.text);
            const bool doesDeviceWin = !isSame && DoesDeviceCopyWin(device.text, answer.text);
            if (!isSame) {
                KeepLosingSave(doesDeviceWin ? answer.text : device.text,
                               doesDeviceWin ? "of-server" : "of-device");
            }
            SetPlayerPrefs(doesDeviceWin ? device.text : answer.text);
            if (doesDeviceWin) co_await ValidateUser(device.text);
        }
        callback(true);
        requestSuccesful(answer.status == 200);
        if (answer.status == 200) co_return;
    }
}

Routine ClientServerConnection::PostUser(std::string dataToSave) {
    BeginUpload(dataToSave);
    const WebAnswer answer =
        co_await PostToServer("/api/Users/PlayerData/Post/User", UserPersistentData{{UserID()}, dataToSave});
    EndUpload(dataToSave, answer);
    if (answer.IsSuccess()) co_await PostResets();
    ReportStatus(answer);
}

Routine ClientServerConnection::ValidateUser(std::string dataToSave) {
    BeginUpload(dataToSave);
    const WebAnswer answer = co_await PostToServer("/api/Users/PlayerData/Validation",
                                                   UserValidationPayload{{{UserID()}, dataToSave}});
    EndUpload(dataToSave, answer);
}

void ClientServerConnection::DeleteAccount() {
    if (!IsDeletingAccount()) deletion = StartRoutine(DeleteUser(AfterDeletion::Restart));
}

Routine ClientServerConnection::DeleteUser(AfterDeletion reset) {
    // Stop saving. Otherwise, the next save would bring the deleted player back. Callers that still need to
    // save allow it again.
    bool wasSaving = false;
    if (auto* saves = PersistencyManager::get()) wasSaving = std::exchange(saves->allowSave, false);
    const WebAnswer answer = co_await PostToServer("/api/Users/PlayerData/DeleteUser", UserIdData{UserID()});
    if (!answer.IsSuccess()) {
        // Nothing confirms that the player was deleted, so he plays on.
        if (auto* saves = PersistencyManager::get()) saves->allowSave = wasSaving;
        ReportStatus(answer);
        co_return;
    }
    if (reset == AfterDeletion::GoOn) co_return;

    if (auto* codec = Codec()) codec->firstTimeDataLoaded = false;
    OptimizedPersistenceManager::RefreshMailBox();
    if (auto* client = get()) client->OnAccountDeleted.Raise();
    if (auto* saves = PersistencyManager::get()) saves->DeleteAll();  // or the save would restore the player
    preferences::DeleteAll();
    LoadSceneAlone("Loading");
}

Routine ClientServerConnection::SetDeviceData() {
    const UserDeviceData data = {
        {UserID()}, TheDevice().model, TheDevice().operatingSystem, TheApplication().version};
    ReportStatus(co_await PostToServer("/api/Users/PlayerData/Post/UserDeviceData", data));
}

Routine ClientServerConnection::PostResets() {
    const WebAnswer answer = co_await PostToServer("/api/Users/PlayerData/Post/Resets", UserIdData{UserID()});
    if (IsSuccessOrReport(answer)) co_await SetDeviceData();
}

Routine ClientServerConnection::SetDefaultUsername() {
    const WebAnswer answer =
        co_await PostToServer("/api/Users/PlayerData/Post/Username", UserIdData{UserID()});
    // The answer is "id~name~".
    std::string_view text = answer.text;
    if (!answer.IsSuccess() || !CutPiece(text, attributesSeparator)) co_return;
    const std::string_view name = text.substr(0, text.find(attributesSeparator));
    if (PlayerProfileInstance* profile = GetPlayerProfile()) profile->SetName(name);
}
