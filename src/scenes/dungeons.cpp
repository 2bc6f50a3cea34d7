// The dungeons: the battlefield without the campaign, against the clock.

#include "battle/battlefield.h"
#include "battle/campaign/global_level_timeline_manager.h"
#include "battle/mode_managers.h"
#include "engine/objects/scenes.h"
#include "modes/dungeons/dungeon_scenes.h"
#include "skills/build_skills.h"

namespace {

void BuildDungeon(void (*buildRules)()) {
    BuildSideMode();
    BuildBattlefield();
    BuildTimeline();
    BuildSkillBar();
    buildRules();
}

const RegisteredScene bossRush("LandingDungeon_BossRush", [] { BuildDungeon(BuildBossRush); });
const RegisteredScene goldRush("LandingDungeon_GoldRush", [] { BuildDungeon(BuildGoldRush); });
const RegisteredScene zombieKing("LandingDungeon_ZombieKing", [] { BuildDungeon(BuildZombieKing); });

}  // namespace
