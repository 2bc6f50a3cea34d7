// The world boss: a party of heroes fights a giant.

#include "battle/mode_managers.h"
#include "engine/objects/scenes.h"
#include "modes/worldboss/world_boss_manager.h"

namespace {

const RegisteredScene worldBoss("WorldBoss", [] {
    BuildSideMode();
    BuildWorldBoss();
});

}  // namespace
