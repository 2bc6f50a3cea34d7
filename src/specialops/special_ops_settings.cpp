#include "specialops/special_ops_settings.h"

#include <fmt/format.h>

#include <algorithm>
#include <functional>

#include "engine/content/named_asset.h"
#include "records/cards/summons.h"
#include "records/characters/characters.h"
#include "records/characters/gear.h"
#include "records/onboarding/lessons.h"
#include "records/shared.h"
#include "records/specialops/survivors.h"
#include "records/startup/game_scenes.h"

namespace {

const AssetClasses<SpecialOpsSO> settingsClasses;
const NamedAsset<SpecialOpsSO> specialOps("special_ops");

constexpr std::size_t weaponsOfFirstPicks = 6;
constexpr std::size_t fewestNormalCharacters = 4;  // three for the cards, and one that early levels leave out

using Body = Prefab EnemyUnitModelSO::*;

bool CanDrawFrom(const std::vector<EnemyUnitModelSO*>& models, Body body) {
    return !models.empty() && std::ranges::all_of(models, [&](auto* model) { return model && model->*body; });
}

bool CanDrawFrom(const EnemyTable& table, Body body) {
    std::vector<EnemyUnitModelSO*> models;
    for (const EnemyProbablityData& entry : table) models.push_back(entry.enemyType);
    return CanDrawFrom(models, body) && std::ranges::is_sorted(table, {}, &EnemyProbablityData::probablity);
}

void CheckDefense(const InteractiveZoneSO& zone, const ContentComplaint& complain) {
    const Body body = &EnemyUnitModelSO::ModularHordeDefenseUnitPrefab;
    if (!CanDrawFrom(zone.EnemyProbablityData, body) ||
        !CanDrawFrom(zone.HordeDefenseEnemyBossModelList, body)) {
        complain("its zone needs rising odds and a boss, all with a ModularHordeDefenseUnitPrefab");
    }
    if (zone.baseEnemiesPerWave + zone.minExtraEnemiesPerWave < 1) complain("its zone's batches are empty");
}

void CheckSurvival(const InteractiveZoneSO& zone, const InteractiveLevelSO& level,
                   const ContentComplaint& complain) {
    const auto areUsable = [](const auto&... lists) {
        return (CanDrawFrom(lists, &EnemyUnitModelSO::ModularHordeSurvivalUnitPrefab) && ...);
    };
    const bool hasEnemies =
        level.customSpawns
            ? areUsable(level.passiveCustomSpawns, level.firstHordeEnemyProbabilities,
                        level.secondHordeEnemyProbabilities, level.thirdHordeEnemyProbabilities,
                        level.firstEliteEnemyModels, level.secondEliteEnemyModels, level.bossEnemyModels)
            : areUsable(zone.SurvivalEnemyProbablityData, zone.SurvivalHordeDefenseEnemyBossModelList);
    if (!hasEnemies) complain("needs rising odds and bosses, all with a ModularHordeSurvivalUnitPrefab");
    if (!level.SurvivalMapPrefab) complain("needs a SurvivalMapPrefab");

    const auto times = zone.GetWaveTimes(level);
    if (times.front() >= zone.GetTotalTime(level) ||
        std::ranges::adjacent_find(times, std::less_equal()) != times.end()) {
        complain("its zone's wave times must fall, from below totalTime to above 0");
    }
    if (zone.firstDecisionTime < 1 || zone.decisionsTime < 1) complain("its zone needs times for the cards");
}

void CheckLevel(const InteractiveZoneSO& zone, const InteractiveLevelSO& level,
                const ContentComplaint& complain) {
    if (level.totalEnemiesPerWave.size() != wavesOfLevel) complain("totalEnemiesPerWave needs 6 counts");
    if (zone.reinforcementsNormalLevel < 1) complain("its zone's reinforcements would have no attack");
    level.isSurvival ? CheckSurvival(zone, level, complain) : CheckDefense(zone, complain);
}

}  // namespace

std::vector<CharacterUnitSO*> SpecialOpsSO::ListNormalCharacters() const {
    std::vector<CharacterUnitSO*> characters = modularCharactersAdditionalList;
    std::erase_if(characters, [this](const CharacterUnitSO* character) {
        return !character || (character->rankCharacter != RankA && character->rankCharacter != RankS);
    });
    return characters;
}

std::vector<GearSO*> SpecialOpsSO::ListWeapons(const RaritySO* above, const RaritySO* atMost) const {
    std::vector<GearSO*> weapons = AllAssets<GearSO>();
    std::erase_if(weapons, [&](const GearSO* gear) {
        if (gear->gearType != weaponType || !gear->rarity || !atMost) return true;
        const int tier = gear->rarity->tierRarity;
        return (above && tier <= above->tierRarity) || tier > atMost->tierRarity;
    });
    return weapons;
}

void SpecialOpsSO::Fields(FieldList& fields) {
    fields("map", map);
    fields("weaponType", weaponType);
    fields("tagsType", tagsType);
    fields("totalOwnedEffectDivisor", totalOwnedEffectDivisor);
    fields("damageExplosionMultiplier", damageExplosionMultiplier);
    fields("startingEffects", startingEffects);
    fields("decisionTypes", decisionTypes);
    fields("modularCharactersAdditionalList", modularCharactersAdditionalList);
    fields("RankA", RankA);
    fields("RankS", RankS);
    fields("weaponACharacterMaxRarityWeapon", weaponACharacterMaxRarityWeapon);
    fields("weaponSCharacterMaxRarityWeapon", weaponSCharacterMaxRarityWeapon);
    fields("weaponSSCharacterMaxRarityWeapon", weaponSSCharacterMaxRarityWeapon);
    fields("weaponsAdditionalList", weaponsAdditionalList);
    fields("gemsAroundStart", gemsAroundStart);
    fields("avatarList", avatarList);
    fields("permitedShopSectionsZone1", permitedShopSectionsZone1);
    fields("comicFunnel", comicFunnel);
    fields("comicScene", comicScene);
}

void SpecialOpsSO::Check(const ContentComplaint& complain) const {
    if (totalOwnedEffectDivisor.value <= 0) complain("totalOwnedEffectDivisor must be above 0");
    if (startingEffects.decisionsOwnedMaxHealth.value <= 0)
        complain("decisionsOwnedMaxHealth must be above 0");
    if (weaponsAdditionalList.size() < weaponsOfFirstPicks) complain("weaponsAdditionalList needs 6 weapons");
    if (ListNormalCharacters().size() < fewestNormalCharacters)
        complain("modularCharactersAdditionalList needs 4 of rank A or S");
    if (avatarList.empty()) complain("avatarList needs a survivor");

    const RaritySO* below = nullptr;
    for (const RaritySO* band : {weaponACharacterMaxRarityWeapon, weaponSCharacterMaxRarityWeapon,
                                 weaponSSCharacterMaxRarityWeapon}) {
        if (ListWeapons(below, band).empty()) complain("a MaxRarityWeapon leaves its heroes no weapon");
        below = band;
    }

    if (!map) return;
    for (const InteractiveZoneSO* zone : map->mapZones) {
        if (!zone) continue;
        for (const InteractiveLevelSO* level : zone->zoneLevels) {
            if (!level) continue;
            CheckLevel(*zone, *level,
                       [&](std::string_view what) { complain(fmt::format("{}: {}", level->ID, what)); });
        }
    }
}

const SpecialOpsSO& GetSpecialOps() { return *specialOps.Get(); }

InteractiveZoneSO& GetChosenZone() { return *Shared<HordeDefenseDataSO>().InteractiveZoneModel; }
InteractiveLevelSO& GetChosenLevel() { return *Shared<HordeDefenseDataSO>().InteractiveLevelModel; }

std::string NameLevel(const InteractiveZoneSO& zone, const InteractiveLevelSO& level) {
    return fmt::format("{} {}-{}", zone.zoneName, zone.zoneIndex, level.levelIndex);
}
