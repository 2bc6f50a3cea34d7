#include "player/player_manager.h"

#include "framework/single_asset.h"
#include "player/persistency_loaded.h"
#include "records/player/player.h"
#include "records/shared.h"

void PlayerManager::CheckIfPlayerInitialized() {
    if (GetPlayerProfile()) return;
    if (auto* model = GetSingleAsset<PlayerProfileSO>()) {
        Shared<PlayerProfilesInstanceListSO>().AddItem(model->GetNewInstance());
    }
}

void PlayerManager::Enabled() {
    if (onPersistencyLoaded)
        onPersistencyLoaded->emptyEvent.Add(*this, &PlayerManager::CheckIfPlayerInitialized);
}
void PlayerManager::Disabled() {
    if (onPersistencyLoaded)
        onPersistencyLoaded->emptyEvent.Remove(*this, &PlayerManager::CheckIfPlayerInitialized);
}
