#pragma once

#include <functional>
#include <string>

#include "engine/content/asset.h"

// Where the device keeps its copy of the save text. A text that cannot be read is not a missing one: whoever
// took it for missing would begin a new player and lose the old.
struct StoredText {
    bool isReadable = true;
    std::string text;  // empty: nothing is stored
};

class IPersistencyImplementationSO : public Asset {
public:
    virtual StoredText GetKeyFromPersistence(const std::string& key) const = 0;
    // The text that the last writing replaced, where the store keeps one.
    virtual std::string GetPreviousText() const { return {}; }
    // The game does not wait for the disk: `done` hears later whether the text could be kept.
    using Stored = std::function<void(bool isSafe)>;
    virtual void SaveKeyIntoPersistence(const std::string& text, const std::string& key, Stored done) = 0;
    virtual void DeleteAll() = 0;
    // Apart from the save, for texts that are about to be replaced by something poorer.
    virtual void KeepBackup(const std::string& text, const std::string& reason) const = 0;
};

// One file in the folder of the player's data; the same text under every key.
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

// In the preferences, each key apart. Deleting empties the whole store.
class PreferencesPersistencyImplementationSO : public IPersistencyImplementationSO {
public:
    bool _showDebugSaved = false;
    void Fields(FieldList& fields) override;

    StoredText GetKeyFromPersistence(const std::string& key) const override;
    void SaveKeyIntoPersistence(const std::string& text, const std::string& key, Stored done) override;
    void DeleteAll() override;
    void KeepBackup(const std::string& text, const std::string& reason) const override;
};
