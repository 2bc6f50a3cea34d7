#pragma once

#include "engine/content/named_asset.h"
#include "framework/event_channels.h"

// Raised after every load, for code that uses the player's state but is in a room below the one that saves.
inline const NamedAsset<EmptyEventSO> onPersistencyLoaded("onPersistencyLoaded");
