#include "startup/saving/retrocompatibility_manager.h"

#include <charconv>

#include "platform/application.h"
#include "platform/preferences.h"
#include "startup/saving/persistency_manager.h"

void RetrocompatibilityManager::Wake() {
    SingleCopy::Wake();
    if (!IsAlive()) return;
    currentVersion = GetCurrentVersion();
    previousVersion = GetPreviousVersion();
    UpdateVersioningPersistence();
}

std::string RetrocompatibilityManager::GetCurrentVersion() {
    return currentVersion = TheApplication().version;
}

std::string RetrocompatibilityManager::GetPreviousVersion() {
    if (!preferences::Has(playerPrefsPreviousVersion)) {
        preferences::SetText(playerPrefsPreviousVersion, currentVersion);
    }
    const std::string previous = preferences::GetText(playerPrefsPreviousVersion);
    return IsThisVersionOlderThanOther(currentVersion, previous) ? currentVersion : previous;
}

void RetrocompatibilityManager::UpdateVersioningPersistence() {
    const std::string last = preferences::GetText(playerPrefsCurrentVersion);
    if (last.empty() || IsThisVersionOlderThanOther(last, deleteIfOlderThanIncluded)) {
        WipeOutDataAndRestart();
    } else if (IsThisVersionOlderThanOther(last, currentVersion)) {
        preferences::SetText(playerPrefsPreviousVersion, last);
        preferences::SetText(playerPrefsCurrentVersion, currentVersion);
    }
}

void RetrocompatibilityManager::WipeOutDataAndRestart() {
    OnTotallyUnretrocompatible.Raise();
    preferences::SetText(playerPrefsCurrentVersion, currentVersion);
}

void RetrocompatibilityManager::InitializeFreshStart() {
    preferences::SetText(playerPrefsCurrentVersion, currentVersion);
    preferences::SetText(playerPrefsPreviousVersion, currentVersion);
}

bool RetrocompatibilityManager::IsThisVersionOlderThanOther(const std::string& version,
                                                            const std::string& other) {
    const auto read = [](const std::string& text) {
        std::vector<int> parts;
        for (const char *at = text.data(), *end = at + text.size(); at < end; ++at) {
            int part = 0;
            const auto [next, error] = std::from_chars(at, end, part);
            if (error != std::errc()) return std::vector<int>();
            parts.push_back(part);
            at = next;
        }
        return parts;
    };
    return read(version) <= read(other);
}

void DeleteDataIfUnretrocompatible::Start() {
    if (auto* versions = RetrocompatibilityManager::get()) {
        versions->OnTotallyUnretrocompatible.Add(*this, &DeleteDataIfUnretrocompatible::DeleteSave);
    }
    if (auto* saves = PersistencyManager::get()) {
        saves->OnAllDataDeleted.Add(*this, &DeleteDataIfUnretrocompatible::BeginAnew);
    }
}

void DeleteDataIfUnretrocompatible::DeleteSave() {
    if (auto* saves = PersistencyManager::get()) saves->DeleteAll();
}

void DeleteDataIfUnretrocompatible::BeginAnew() {
    if (auto* versions = RetrocompatibilityManager::get()) versions->InitializeFreshStart();
}
