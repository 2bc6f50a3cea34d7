#include "startup/saving/save_storage.h"

#include <sstream>

#include "engine/content/content.h"
#include "platform/application.h"
#include "platform/files.h"
#include "platform/log.h"
#include "platform/preferences.h"

const AssetClasses<TextFilePersistencyImplementationSO, PreferencesPersistencyImplementationSO>
    storageClasses;

namespace {

// This preference lists the copies that `KeepBackup` made. A new player starts with empty preferences, so
// deleting an account deletes its own copies, but not those of an earlier player on this device.
constexpr const char* ownBackups = "SaveBackups";

}  // namespace

// --- One file ---

void TextFilePersistencyImplementationSO::Fields(FieldList& fields) { fields("_fileName", _fileName); }

void TextFilePersistencyImplementationSO::Check(const ContentComplaint& complain) const {
    if (_fileName.empty()) complain("_fileName is empty");
}

StoredText TextFilePersistencyImplementationSO::GetKeyFromPersistence(const std::string&) const {
    const std::string path = TheApplication().dataFolder + "/" + _fileName;
    FileContent content = ReadFile(path);
    // The game never writes an empty save. If an empty file counted as no save, the game would start a new
    // player.
    if (content.state == FileContent::State::Read && content.text.empty()) content = ReadPreviousFile(path);
    return {content.state != FileContent::State::Broken, content.text};
}

std::string TextFilePersistencyImplementationSO::GetPreviousText() const {
    return ReadPreviousFile(TheApplication().dataFolder + "/" + _fileName).text;
}

void TextFilePersistencyImplementationSO::SaveKeyIntoPersistence(const std::string& text, const std::string&,
                                                                 Stored done) {
    WriteFileInBackground(TheApplication().dataFolder + "/" + _fileName, text, std::move(done));
}

void TextFilePersistencyImplementationSO::DeleteAll() {
    const std::string path = TheApplication().dataFolder + "/" + _fileName;
    DeleteFile(path);
    std::istringstream backups(preferences::GetText(ownBackups));
    for (std::string reason; backups >> reason;) DeleteFile(path + "." + reason);
}

void TextFilePersistencyImplementationSO::KeepBackup(const std::string& text,
                                                     const std::string& reason) const {
    WriteFile(TheApplication().dataFolder + "/" + _fileName + "." + reason, text);
    const std::string backups = preferences::GetText(ownBackups, " ");
    if (backups.find(" " + reason + " ") == std::string::npos)
        preferences::SetText(ownBackups, backups + reason + " ");
}

// --- The preferences ---

void PreferencesPersistencyImplementationSO::Fields(FieldList& fields) {
    fields("_showDebugSaved", _showDebugSaved);
}

StoredText PreferencesPersistencyImplementationSO::GetKeyFromPersistence(const std::string& key) const {
    return {true, preferences::GetText(key)};
}

void PreferencesPersistencyImplementationSO::SaveKeyIntoPersistence(const std::string& text,
                                                                    const std::string& key, Stored done) {
    preferences::SetText(key, text);
    if (_showDebugSaved) LogInfo(text);
    if (done) done(true);  // safe, because one file holds the text and its marks
}

void PreferencesPersistencyImplementationSO::DeleteAll() { preferences::DeleteAll(); }

void PreferencesPersistencyImplementationSO::KeepBackup(const std::string& text,
                                                        const std::string& reason) const {
    preferences::SetText("Backup." + reason, text);
}
