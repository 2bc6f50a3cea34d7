// The party against the giant.

#include "battle/mode_managers.h"
#include "engine/objects/scenes.h"
#include "modes/worldboss/world_boss_manager.h"

namespace {

const RegisteredScene worldBoss("WorldBoss", [] {
    BuildSideMode();
    BuildWorldBoss();
});

}  // namespace
