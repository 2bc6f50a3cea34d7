#include "modes/worldboss/world_boss_settings.h"

#include "engine/content/named_asset.h"
#include "engine/sound/audio_clip.h"
#include "records/battle/enemies.h"
#include "records/player/unlocking.h"
#include "records/startup/game_scenes.h"

namespace {

const AssetClasses<WorldBossSO> worldBossClasses;
const NamedAsset<WorldBossSO> worldBoss("world_boss");

}  // namespace

const WorldBossSO& GetWorldBoss() { return *worldBoss; }

void WorldBossPlace::Fields(FieldList& fields) {
    fields("ID", ID);
    fields("whileChoosing", whileChoosing);
    fields("whileFighting", whileFighting);
}

void WorldBossSO::Fields(FieldList& fields) {
    fields("bossName", bossName);
    fields("worldBossEnemy", worldBossEnemy);
    fields("lifeMultiplierBase", lifeMultiplierBase);
    fields("atkMultiplierBase", atkMultiplierBase);
    fields("infiniteLifeFactor", infiniteLifeFactor);
    fields("infiniteAtkFactor", infiniteAtkFactor);
    fields("percentBonusRoleBoost", percentBonusRoleBoost);
    fields("places", places);
    fields("worldbossUnlock", worldbossUnlock);
    fields("worldbossGameMode", worldbossGameMode);
    fields("partyMusic", partyMusic);
    fields("bossMusic", bossMusic);
}

void WorldBossSO::Check(const ContentComplaint& complain) const {
    if (worldBossEnemy && worldBossEnemy->walkingSpeed <= 0) complain("needs a worldBossEnemy who can walk");
    if (lifeMultiplierBase.value <= 0) complain("lifeMultiplierBase must be above 0");
    if (atkMultiplierBase.value <= 0)
        complain("atkMultiplierBase must be above 0: the fight would never end");
    if (infiniteLifeFactor <= Big(1) || infiniteAtkFactor <= Big(1))
        complain("infiniteLifeFactor and infiniteAtkFactor must be above 1");
    if (places.empty()) complain("places is empty");
}
