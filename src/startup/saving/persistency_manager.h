#pragma once

#include <memory>
#include <vector>

#include "engine/objects/event.h"
#include "framework/single_copy.h"
#include "startup/saving/save_storage.h"

// A feature's own state. Used only if the game saves a dictionary instead of the codec's single text.
class IPersistentData {
public:
    virtual ~IPersistentData() = default;
    virtual void Fields(FieldList& fields) = 0;
};

class IPersistencyManager : public Component {
public:
    std::string uniqueKey;
    const std::string& GetUniqueKey() const { return uniqueKey; }
    virtual std::shared_ptr<IPersistentData> GetPersistentData() = 0;
    virtual void SetPersistentData(std::shared_ptr<IPersistentData> data) = 0;
};

// Loads and saves the player's state. Decides where the state comes from at the start, when a save may run,
// and when it goes to the server and to the device.
class PersistencyManager : public SingleCopy<PersistencyManager> {
public:
    IPersistencyImplementationSO* persistenceImplementation = nullptr;  // where the device keeps its copy
    std::vector<Ref<IPersistencyManager>> persistentManagers;           // dictionary mode only
    bool optimizedSave = true;  // the codec's single text; false: a dictionary
    bool databaseSave = true;   // the game server also keeps the save
    bool newUser = false;       // from the start of a new player's load to the end of the first save
    bool allowSave = false;     // while it is off, nothing is saved
    float saveAllDelay = 8;     // seconds between two throttled saves
    static constexpr const char* saveKey = "GlobalKey";  // where the device stores the player's state
    // This preference is set from a new player's first load until the player has lost the prologue.
    static constexpr const char* prologueDue = "PrologueDue";
    // The resets that are due. Each stays due until the server knows that it was applied.
    bool dailyReset = false, weeklyReset = false, monthlyReset = false, yearlyReset = false;
    bool isNewlyLoaded = false;  // true until the main screen has applied the resets
    Event<> OnAllDataDeleted, OnAllDataLoaded;
    Event<> OnSaveCompleted;  // after each upload, even if there was nothing to send

    void Wake() override;
    void Update() override;
    void Paused(bool paused) override;

    void LoadAll();
    // Does nothing while a save runs, or within `saveAllDelay` after the last one started.
    void SaveAll();
    // Writes to the device immediately. If an upload is running, the server gets the new text after it.
    void ForceSaveAll();
    void DeleteAll();
    bool IsSaving() const { return SaveAllCoroutine.IsRunning(); }

    // Saves are numbered from 1 in each run. A save is kept once it, or a later one, is on both the device
    // and the server.
    int CountSaves() const { return savesMade; }
    bool IsKept(int save) const { return lastStored >= save && lastUploaded >= save; }

    // Returns the stored text. If it is damaged and the text before it holds more, returns that one.
    StoredText GetKeyFromPersistence(const std::string& key) const;
    std::string GetSerializedData();

private:
    Routine LoadDataFromServer();
    Routine LoadNewPlayer();
    Routine LoadReturningPlayer(std::string save);
    void LoadLocally(const std::string& text);
    void ApplySave(const std::string& text);
    void LoadDictionary(const std::string& text);

    void CollectPayouts();
    void StartSave();
    Routine DelayAllowSaveSequence();
    Routine SaveAllSequence();
    Routine SendFirstSave(std::string text);
    std::string WriteToDevice();

    bool allowSaveDelay = true;
    bool isUploadOwed = false, isCollectingPayouts = false;
    int savesMade = 0, lastStored = 0, lastUploaded = 0;
    RoutineHandle SaveAllCoroutine, SaveAllCoroutineDelay;
};

// Managers call this after they have paid or taken something.
void ForceSaveAll();

// Returns false while saving is off, and while the panel about a lost server covers the game. During that
// time, start nothing that costs something, or that is refunded if the game interrupts it.
bool MaySpend();

// For features that count a use immediately, but pay only when an animation ends: when this is raised, they
// have to pay what they still owe. Raised before every save, before scenes are unloaded, and when the player
// leaves the app.
Event<>& OnPayoutsDue();

// Forces a save, and ends once the current state is on the device and on the server. If either fails, or
// saving is off, it waits for a later save. It never ends if the game restarts before that.
Routine ForceSaveAndWait();
