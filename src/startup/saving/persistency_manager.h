#pragma once

#include <memory>
#include <vector>

#include "engine/objects/event.h"
#include "framework/single_copy.h"
#include "startup/saving/save_storage.h"

// A feature's own state, for games that save a dictionary instead of the one text.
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

// The one owner of loading, saving and deleting the player's state. Decides where the state comes from at
// start, when a save may run, when it is sent to the server and when it is written to the device.
class PersistencyManager : public SingleCopy<PersistencyManager> {
public:
    IPersistencyImplementationSO* persistenceImplementation = nullptr;  // where the device keeps its copy
    std::vector<Ref<IPersistencyManager>> persistentManagers;           // dictionary mode only
    bool optimizedSave = true;  // the codec's one text; false: a dictionary
    bool databaseSave = true;   // the game server keeps the save, and its copy wins at start
    bool newUser = false;       // from the start of a new player's load to the end of his first save
    bool allowSave = false;     // the master switch of every save
    float saveAllDelay = 8;     // seconds between two throttled saves
    static constexpr const char* saveKey = "GlobalKey";  // of the player's state on the device
    // The preference that stands from each writing to the device until the server has the same text.
    static constexpr const char* uploadPending = "UploadPending";
    std::string lastWritten;  // to the device, in this run
    // The server says that these resets are due. Who applies one clears its mark.
    bool dailyReset = false, weeklyReset = false, monthlyReset = false, yearlyReset = false;
    Event<> OnAllDataDeleted, OnAllDataLoaded;
    Event<> OnSaveCompleted;  // once for each save that was started, also when there was nothing to send

    void Wake() override;

    void LoadAll();
    // Dropped while a save runs, and within `saveAllDelay` after the start of any other.
    void SaveAll();
    // At once, unless a save is running.
    void ForceSaveAll();
    // The app may never come back: what happened since a running save began is on the device behind this.
    void SaveBeforeLeaving();
    void DeleteAll();
    bool IsSaving() const { return SaveAllCoroutine.IsRunning(); }

    StoredText GetKeyFromPersistence(const std::string& key) const;
    std::string GetSerializedData();

private:
    Routine LoadDataFromServer();
    Routine LoadNewPlayer();
    Routine LoadReturningPlayer(std::string save);
    void LoadLocally(const std::string& text);
    void ApplySave(const std::string& text);
    void LoadDictionary(const std::string& text);

    void StartSave();
    Routine DelayAllowSaveSequence();
    Routine SaveAllSequence();
    Routine SendFirstSave(std::string text);
    void WriteToDevice(const std::string& text);

    bool allowSaveDelay = true;
    RoutineHandle SaveAllCoroutine, SaveAllCoroutineDelay;
};

// What a manager calls after it has paid or taken something.
void ForceSaveAll();
