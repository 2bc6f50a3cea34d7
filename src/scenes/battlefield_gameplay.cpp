// The fight of the main mode.

#include "battle/battlefield.h"
#include "engine/objects/scenes.h"

namespace {

const RegisteredScene battlefield("BattlefieldGameplay", [] {
    BuildBattlefield();
    BuildCampaign();
});

}  // namespace
