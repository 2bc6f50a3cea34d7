#include "player/player_manager.h"

#include "framework/event_channels.h"
#include "framework/single_asset.h"
#include "records/player/player.h"
#include "records/shared.h"

void PlayerManager::CheckIfPlayerInitialized() {
    if (GetPlayerProfile()) return;
    if (auto* model = GetSingleAsset<PlayerProfileSO>()) {
        Shared<PlayerProfilesInstanceListSO>().AddItem(model->GetNewInstance());
    }
}

void PlayerManager::Enabled() {
    if (auto* loaded = FindAsset<EmptyEventSO>("onPersistencyLoaded")) {
        loaded->emptyEvent.Add(*this, &PlayerManager::CheckIfPlayerInitialized);
    }
}
void PlayerManager::Disabled() {
    if (auto* loaded = FindAsset<EmptyEventSO>("onPersistencyLoaded")) {
        loaded->emptyEvent.Remove(*this, &PlayerManager::CheckIfPlayerInitialized);
    }
}
