#include "startup/loading/persistent_managers_loader.h"

#include "engine/objects/scenes.h"

void PersistentManagersLoader::Start() { KeepAcrossScenes(GetObject()); }
