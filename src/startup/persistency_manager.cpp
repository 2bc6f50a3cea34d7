#include "startup/persistency_manager.h"

#include "engine/content/content.h"

void PersistencyManager::Wake() {
    SingleCopy::Wake();
    if (!persistenceImplementation) {
        persistenceImplementation = FindAsset<IPersistencyImplementationSO>("save_storage");
    }
}

StoredText PersistencyManager::GetKeyFromPersistence(const std::string& key) const {
    return persistenceImplementation ? persistenceImplementation->GetKeyFromPersistence(key) : StoredText{};
}

void PersistencyManager::DeleteAll() {
    if (persistenceImplementation) persistenceImplementation->DeleteAll();
    OnAllDataDeleted.Raise();
}
