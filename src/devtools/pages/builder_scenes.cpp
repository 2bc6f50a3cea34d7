#include "devtools/pages/builder_scenes.h"

#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"

void RegisterBuilderScenes() {
    RegisterScene(modularCharacterScene, [] { CreateScreen("Soldier builder"); });
    RegisterScene(modularZombieScene, [] { CreateScreen("Zombie builder"); });
}

bool IsAnyBuilderOpen() { return IsSceneLoaded(modularCharacterScene) || IsSceneLoaded(modularZombieScene); }
