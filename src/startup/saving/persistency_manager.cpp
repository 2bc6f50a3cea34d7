#include "startup/saving/persistency_manager.h"

#include <utility>

#include "engine/content/content.h"
#include "engine/content/named_asset.h"
#include "engine/objects/scenes.h"
#include "engine/random.h"
#include "framework/date_time.h"
#include "framework/variables_validation_manager.h"
#include "platform/log.h"
#include "platform/preferences.h"
#include "player/feature_time_tracker.h"
#include "records/modes/mine.h"
#include "records/preference_names.h"
#include "records/save_text.h"
#include "records/shared.h"
#include "records/specialops/special_ops.h"
#include "savecodec/optimized_persistence_manager.h"
#include "startup/saving/retrocompatibility_manager.h"
#include "startup/server/client_server_connection.h"
#include "startup/server/server_error_manager.h"
#include "widgets/unlock_information_display.h"

namespace {

const NamedAsset<IPersistencyImplementationSO> usualStorage("save_storage");

OptimizedPersistenceManager* Codec() { return Singleton<OptimizedPersistenceManager>::get(); }

// Counts the save's groups up to the first zero byte. After a power loss, a file may contain zeros in place
// of what was written.
int CountSoundGroups(std::string_view text) {
    return IsSaveText(text) ? SaveGroups(text.substr(0, text.find('\0'))).count : 0;
}

}  // namespace

Event<>& OnPayoutsDue() {
    static auto& event = *new Event<>;
    return event;
}

Routine ForceSaveAndWait() {
    const Ref<PersistencyManager> saves = PersistencyManager::get();
    if (!saves) co_return;
    const int save = saves->CountSaves() + 1;
    saves->ForceSaveAll();
    co_await Until([saves, save] { return saves && saves->IsKept(save); });
}

void PersistencyManager::Wake() {
    SingleCopy::Wake();
    if (!persistenceImplementation) {
        persistenceImplementation = usualStorage;
    }
    OnBeforeUnload().Add(*this, &PersistencyManager::CollectPayouts);
}

void PersistencyManager::Update() {
    if (preferences::HasNewMarks()) ForceSaveAll();
}

void PersistencyManager::Paused(bool paused) {
    if (paused) CollectPayouts();
}

StoredText PersistencyManager::GetKeyFromPersistence(const std::string& key) const {
    if (!persistenceImplementation) return {};
    StoredText stored = persistenceImplementation->GetKeyFromPersistence(key);
    const int groups = CountSoundGroups(stored.text);
    if (!optimizedSave || stored.text.empty() || groups == saveGroupCount) return stored;

    // Keep copies, because the next two saves will overwrite both texts.
    const std::string previous = persistenceImplementation->GetPreviousText();
    persistenceImplementation->KeepBackup(stored.text, "damaged");
    if (!previous.empty()) persistenceImplementation->KeepBackup(previous, "before-damaged");
    if (CountSoundGroups(previous) > groups) stored.text = previous;
    return stored;
}

void PersistencyManager::DeleteAll() {
    if (persistenceImplementation) persistenceImplementation->DeleteAll();
    OnAllDataDeleted.Raise();
}

// --- Loading ---

void PersistencyManager::LoadAll() {
    preferences::ForgetMarks();
    isNewlyLoaded = true;
    if (optimizedSave && databaseSave) {
        StartRoutine(LoadDataFromServer());
        return;
    }
    const StoredText onDevice = GetKeyFromPersistence(saveKey);
    const bool isBroken = optimizedSave && !onDevice.text.empty() && !IsSaveText(onDevice.text);
    if (!onDevice.isReadable || isBroken) {
        RaiseServerError("500");  // nothing is loaded, so nothing can be lost; the panel offers another try
        return;
    }
    if (optimizedSave) {
        LoadLocally(onDevice.text);
    } else {
        LoadDictionary(onDevice.text);
    }
    Codec()->firstTimeDataLoaded = true;
    OnAllDataLoaded.Raise();
}

void PersistencyManager::LoadLocally(const std::string& text) {
    if (text.empty()) {
        LogInfo("NO EXISTENT PERSISTENCE FILE. GENERATING NEW!");
        preferences::SetInt(prologueDue, 1);
        Codec()->SetDefaultDataInstances();
        SaveAll();
    } else {
        ApplySave(text);
    }
}

// Groups that are missing from a cut text are loaded as a new player has them, and the next save makes that
// permanent. So this keeps a copy of the text.
void PersistencyManager::ApplySave(const std::string& text) {
    const bool isCut = SaveGroups(text).count < saveGroupCount;
    if (isCut && persistenceImplementation) persistenceImplementation->KeepBackup(text, "cut");
    preferences::RecoverMarks(text);
    Codec()->SetDataInstances(text);
    // That has restarted the seeded numbers. Continue somewhere else, or the player would find nearly the
    // same gold and cards in his chest every morning.
    for (int left = RandomInt(0, 1000); left > 0; --left) GetRandomIntValue(0, 1);
}

Routine PersistencyManager::LoadDataFromServer() {
    bool userExists = false, requestSuccessful = false;
    co_await ClientServerConnection::GetUser([&](bool exists) { userExists = exists; },
                                             [&](bool successful) { requestSuccessful = successful; });
    const StoredText onDevice = GetKeyFromPersistence(saveKey);
    if (!requestSuccessful || !onDevice.isReadable) {
        RaiseServerError("500");
        co_return;
    }
    // A device without a save starts a new player, even if the server has a save. If the server has lost the
    // player, the device's save is used, and the next save goes to the server again.
    const std::string save = userExists ? ClientServerConnection::get()->playerPrefs : onDevice.text;
    if (onDevice.text.empty() || !IsSaveText(save)) {
        co_await LoadNewPlayer();
    } else {
        co_await LoadReturningPlayer(save);
    }
}

Routine PersistencyManager::LoadNewPlayer() {
    newUser = true;
    const bool wasAskedForConsent = preferences::Has(preferences::consentAsked);
    preferences::DeleteAll();
    if (wasAskedForConsent) preferences::SetText(preferences::consentAsked, "True");
    preferences::SetInt(prologueDue, 1);
    // `DeleteAll` has also deleted the app's version, which the next start needs: store it again.
    if (auto* versions = RetrocompatibilityManager::get()) versions->InitializeFreshStart();
    co_await ClientServerConnection::DeleteUser(ClientServerConnection::AfterDeletion::GoOn);

    // A new player's first dates come from the server's clock or, if that is unavailable, from the device's.
    ClientServerConnection::get()->GetUTCDateTimeFromNetwork();
    co_await Until([] { return ClientServerConnection::NetworkTime().IsKnown(); });
    Codec()->SetDefaultDataInstances();

    allowSave = true;
    ForceSaveAll();
    allowSave = false;
    OnAllDataLoaded.Raise();
    Codec()->firstTimeDataLoaded = true;
}

Routine PersistencyManager::LoadReturningPlayer(std::string save) {
    co_await ClientServerConnection::GetEveryResetData();
    ClientServerConnection::get()->GetUTCDateTimeFromNetwork();
    co_await Until([] { return ClientServerConnection::NetworkTime().IsKnown(); });

    ApplySave(save);
    Codec()->firstTimeDataLoaded = true;

    co_await ClientServerConnection::SetDeviceData();
    co_await ClientServerConnection::GetSummonData();
    co_await ClientServerConnection::GetTagsSummonData();
    StartTrackingFeature("GLOBAL");
    OnAllDataLoaded.Raise();
}

// --- Saving ---

void PersistencyManager::SaveAll() {
    if (allowSaveDelay && !IsSaving()) ForceSaveAll();
}

void PersistencyManager::ForceSaveAll() {
    if (!allowSave) return;
    CollectPayouts();
    if (!IsSaving()) return StartSave();
    WriteToDevice();
    isUploadOwed = true;
}

// Paying may start another save: do not collect twice.
void PersistencyManager::CollectPayouts() {
    if (std::exchange(isCollectingPayouts, true)) return;
    OnPayoutsDue().Raise();
    isCollectingPayouts = false;
}

void PersistencyManager::StartSave() {
    allowSaveDelay = false;
    SaveAllCoroutineDelay.Stop();
    SaveAllCoroutineDelay = StartRoutine(DelayAllowSaveSequence());
    SaveAllCoroutine = StartRoutine(SaveAllSequence());
}

Routine PersistencyManager::DelayAllowSaveSequence() {
    co_await Seconds(saveAllDelay);
    allowSaveDelay = true;
}

Routine PersistencyManager::SaveAllSequence() {
    do {
        isUploadOwed = false;
        // Write to the device first: the app may be closed before the server answers.
        const std::string text = WriteToDevice();
        const int save = savesMade;
        const bool isForServer = optimizedSave && databaseSave;
        // Wait until the marks of this save's payments are on the device. Otherwise, the server's copy could
        // come back to a device without these marks, and the game would pay again.
        if (preferences::AreMarksUnderWay(text))
            co_await Until([&text] { return !preferences::AreMarksUnderWay(text); });
        if (isForServer && newUser) {
            co_await SendFirstSave(text);
        } else if (isForServer && allowSave && Codec()->oldData != text && !IsServerLost()) {
            co_await ClientServerConnection::ValidateUser(text);
        }
        if (!isForServer || Codec()->oldData == text) lastUploaded = save;
        StartTrackingFeature("GLOBAL");  // a new player's playing time counts from here
        OnSaveCompleted.Raise();
        if (isUploadOwed) CollectPayouts();
    } while (isUploadOwed && allowSave);
}

std::string PersistencyManager::WriteToDevice() {
    // Generating the text also stores it in an empty `oldData`, as if the server had it. Undo that.
    const std::string onServer = Codec()->oldData;
    const std::string text =
        optimizedSave ? Codec()->GeneratePersistanceSaveDataString() : GetSerializedData();
    Codec()->oldData = onServer;
    const int save = ++savesMade;
    if (!persistenceImplementation) return text;

    const auto settleMarks = preferences::TakeMarks(text);
    preferences::Flush();  // must be written before the save, or the next start would pay again
    const auto done = [self = Ref(this), save, settleMarks](bool isSafe) {
        settleMarks(isSafe);
        if (isSafe) {
            if (self) self->lastStored = save;
        } else {
            LogError("The save could not be written to the device; the last one is still there.");
            ShowNotice("Your progress cannot be saved! Is the storage full?");
        }
    };
    persistenceImplementation->SaveKeyIntoPersistence(text, saveKey, done);
    return text;
}

// Registers the new player with the server, and fetches what returning players get while loading.
Routine PersistencyManager::SendFirstSave(std::string text) {
    co_await ClientServerConnection::PostUser(std::move(text));
    dailyReset = weeklyReset = monthlyReset = yearlyReset = true;
    co_await ClientServerConnection::GetSummonData();
    co_await ClientServerConnection::GetTagsSummonData();
    OptimizedPersistenceManager::RefreshMailBox();
    newUser = false;
    Shared<PickaxeRechargeSO>().lastUpdateDateTime = Shared<EnergyRechargeSO>().lastUpdateDateTime =
        TarselDateTimeParser::DateTimeUtcNow();
}

// --- The dictionary ---

std::string PersistencyManager::GetSerializedData() {
    return WriteFields([this](FieldList& fields) {
        for (const Ref<IPersistencyManager>& manager : persistentManagers) {
            if (!manager) continue;
            if (const auto data = manager->GetPersistentData())
                fields(manager->GetUniqueKey().c_str(), *data);
        }
    });
}

// Each feature reads into a record that it created itself, so the file cannot choose which types are created.
void PersistencyManager::LoadDictionary(const std::string& text) {
    preferences::RecoverMarks(text);
    std::vector<std::pair<Ref<IPersistencyManager>, std::shared_ptr<IPersistentData>>> loading;
    for (const Ref<IPersistencyManager>& manager : persistentManagers) {
        if (manager) {
            loading.emplace_back(manager, manager->GetPersistentData());
        } else {
            LogError("PASSING A NULL PERSISTENT MANAGER");
        }
    }
    const std::vector<std::string> faults = ReadFields(text.empty() ? "{}" : text, [&](FieldList& fields) {
        for (const auto& [manager, data] : loading) {
            if (data) fields(manager->GetUniqueKey().c_str(), *data);
        }
    });
    for (const std::string& fault : faults) LogError("Error while deserializing the save: " + fault);
    for (const auto& [manager, data] : loading) {
        if (manager) manager->SetPersistentData(text.empty() ? nullptr : data);
        OnAllDataLoaded.Raise();
    }
}

bool MaySpend() {
    const auto* saves = PersistencyManager::get();
    return (!saves || saves->allowSave) && !IsServerLost();
}

void ForceSaveAll() {
    if (auto* saves = PersistencyManager::get()) saves->ForceSaveAll();
}
