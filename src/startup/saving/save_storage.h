#pragma once

#include <functional>
#include <string>

#include "engine/content/asset.h"

// The save text that the device has stored. A text that cannot be read is not the same as a missing one:
// treating it as missing would start a new player and lose the old one.
struct StoredText {
    bool isReadable = true;
    std::string text;  // empty: nothing is stored
};

class IPersistencyImplementationSO : public Asset {
public:
    virtual StoredText GetKeyFromPersistence(const std::string& key) const = 0;
    // Returns the text that the last save replaced, if the storage keeps one.
    virtual std::string GetPreviousText() const { return {}; }
    // The game does not wait for the disk: `done` may run later, with whether the text is safely stored.
    using Stored = std::function<void(bool isSafe)>;
    virtual void SaveKeyIntoPersistence(const std::string& text, const std::string& key, Stored done) = 0;
    virtual void DeleteAll() = 0;  // also deletes this player's backups
    // Keeps a copy of a text beside the save, before it is replaced by one that may hold less.
    virtual void KeepBackup(const std::string& text, const std::string& reason) const = 0;
};

// Stores the text in one file in the folder of the player's data. All keys share that file.
class TextFilePersistencyImplementationSO : public IPersistencyImplementationSO {
public:
    std::string _fileName = "save.txt";
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;

    StoredText GetKeyFromPersistence(const std::string& key) const override;
    std::string GetPreviousText() const override;
    void SaveKeyIntoPersistence(const std::string& text, const std::string& key, Stored done) override;
    void DeleteAll() override;
    void KeepBackup(const std::string& text, const std::string& reason) const override;
};

// Stores the text in the preferences, separately for each key. `DeleteAll` deletes all preferences. The game
// does not use this: it stores its save in a file, as content/startup/startup.json says.
class PreferencesPersistencyImplementationSO : public IPersistencyImplementationSO {
public:
    bool _showDebugSaved = false;
    void Fields(FieldList& fields) override;

    StoredText GetKeyFromPersistence(const std::string& key) const override;
    void SaveKeyIntoPersistence(const std::string& text, const std::string& key, Stored done) override;
    void DeleteAll() override;
    void KeepBackup(const std::string& text, const std::string& reason) const override;
};
