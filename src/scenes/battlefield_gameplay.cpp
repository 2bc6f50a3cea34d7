// The fight of the main mode.

#include "battle/battlefield.h"
#include "engine/objects/scenes.h"
#include "onboarding/story/chatter.h"
#include "onboarding/story/first_battle_props.h"

namespace {

const RegisteredScene battlefield("BattlefieldGameplay", [] {
    BuildBattlefield();
    BuildCampaign();
    BuildFirstBattleProps();
    BuildChatter().StartDialogues();
});

}  // namespace
