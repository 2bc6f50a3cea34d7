#pragma once

#include "engine/content/named_asset.h"
#include "framework/event_channels.h"

// Raised behind every load, for whoever shows the player's state from a room below the saving.
inline const NamedAsset<EmptyEventSO> onPersistencyLoaded("onPersistencyLoaded");
