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
    bool databaseSave = true;   // the game server keeps the save, too; the later copy wins at start
    bool newUser = false;       // from the start of a new player's load to the end of his first save
    bool allowSave = false;     // the master switch of every save
    float saveAllDelay = 8;     // seconds between two throttled saves
    static constexpr const char* saveKey = "GlobalKey";  // of the player's state on the device
    // The preference that stands from a new player's first load until he has lost the prologue.
    static constexpr const char* prologueDue = "PrologueDue";
    // The server says that these resets are due. Each stays so until it is confirmed.
    bool dailyReset = false, weeklyReset = false, monthlyReset = false, yearlyReset = false;
    bool isNewlyLoaded = false;  // until the main screen has applied them
    Event<> OnAllDataDeleted, OnAllDataLoaded;
    Event<> OnSaveCompleted;  // once for each save that was started, also when there was nothing to send

    void Wake() override;
    void Update() override;
    void Paused(bool paused) override;

    void LoadAll();
    // Dropped while a save runs, and within `saveAllDelay` after the start of any other.
    void SaveAll();
    // To the device at once. While an upload runs, the server gets the new text behind that.
    void ForceSaveAll();
    void DeleteAll();
    bool IsSaving() const { return SaveAllCoroutine.IsRunning(); }

    // Saves are numbered from 1 in each run. One is kept once it, or a later one, is on the device and the
    // server.
    int CountSaves() const { return savesMade; }
    bool IsKept(int save) const { return lastStored >= save && lastUploaded >= save; }

    // In place of a damaged text, the one before it, if that has more to tell.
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

// What a manager calls after it has paid or taken something.
void ForceSaveAll();

// False while nothing is saved, and while the panel of a lost server covers the game: nothing may begin then
// that costs something, or that is paid back when the game breaks it off.
bool MaySpend();

// For features that book a use first and pay when an animation ends: whoever hears this pays now what he
// still owes. Raised before every save, before scenes are unloaded, and when the app is left.
Event<>& OnPayoutsDue();

// Forces a save, and ends once the state of this moment is on the device and on the server. Where either
// fails, or saving is off, it waits for a later save; it never ends if the game starts anew before that.
Routine ForceSaveAndWait();
