// The managers that all parts of the main mode use, loaded before its other scenes.

#include "battle/mode_managers.h"
#include "engine/objects/scenes.h"
#include "startup/loading/gameplay_start.h"

namespace {

const RegisteredScene mainGameplay("MainGameplay", [] {
    BuildModeManagers();
    Create("Start", nullptr, BuildGameplayStart);
});

}  // namespace
