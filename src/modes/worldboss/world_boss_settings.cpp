#include "modes/worldboss/world_boss_settings.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/content/named_asset.h"
#include "engine/sound/audio_clip.h"
#include "framework/remote_config_manager.h"
#include "records/battle/enemies.h"
#include "records/characters/characters.h"
#include "records/player/unlocking.h"
#include "records/save_text.h"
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
    if (!IsWholeGame()) return;
    auto shipped = GetShippedRemoteValues();
    for (const auto& [place, role] : ReadPlatforms(shipped[platformsKey])) {
        if (!std::ranges::count(places, place, &WorldBossPlace::ID))
            complain(fmt::format("places: none has the ID \"{}\" of {}", place, shippedRemoteValues));
    }
}

std::map<std::string_view, const RoleSO*> ReadPlatforms(std::string_view text) {
    std::map<std::string_view, const RoleSO*> roles;
    std::string_view elements = CutPiece(text, groupsSeparator).value_or("");
    while (auto element = CutPiece(elements, elementsSeparator)) {
        const auto place = CutPiece(*element, attributesSeparator),
                   role = CutPiece(*element, attributesSeparator);
        if (place && role) roles[*place] = FindAsset<RoleSO>(*role);
    }
    return roles;
}
