#include "records/specialops/special_ops.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/random.h"
#include "records/player/player.h"
#include "records/specialops/field_scenery.h"

const AssetClasses<InteractiveLevelSO, InteractiveZoneSO, InteractiveMapSO> specialOpsClasses;

EnemyUnitModelSO* PickEnemy(const EnemyTable& table, float draw) {
    for (const EnemyProbablityData& entry : table) {
        if (draw <= entry.probablity) return entry.enemyType;
    }
    return table.back().enemyType;
}

namespace {

EnemyUnitModelSO* DrawEnemy(const EnemyTable& table) { return PickEnemy(table, RandomFloat(0, 1)); }

int Shorten(int seconds, const InteractiveLevelSO& level) {
    return static_cast<int>(std::lround(static_cast<float>(seconds) * level.shareOfTime));
}

}  // namespace

// --- Levels ---

void LevelRewards::Fields(FieldList& fields) {
    fields("rewardGold", rewardGold);
    fields("rewardGems", rewardGems);
    fields("rewardParts", rewardParts);
    fields("fixedRewardParts", fixedRewardParts);
}

EnemyUnitModelSO* InteractiveLevelSO::GiveCustomPonderedEnemySurvivalModel(int wave) const {
    switch (wave) {
        case 1:
            return DrawEnemy(firstHordeEnemyProbabilities);
        case 3:
            return DrawEnemy(secondHordeEnemyProbabilities);
        case 5:
            return DrawEnemy(thirdHordeEnemyProbabilities);
        default:
            return GiveCustomPassivePonderedEnemySurvivalModel();
    }
}

EnemyUnitModelSO* InteractiveLevelSO::GiveCustomPassivePonderedEnemySurvivalModel() const {
    return DrawEnemy(passiveCustomSpawns);
}

void InteractiveLevelSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    LevelRewards::Fields(fields);
    fields("isSurvival", isSurvival);
    fields("levelIndex", levelIndex);
    fields("multiplierHealthEnemiesLevel", multiplierHealthEnemiesLevel);
    fields("totalEnemiesPerWave", totalEnemiesPerWave);
    fields.Optional("SurvivalMapPrefab", SurvivalMapPrefab);
    fields("totalEnemiesFirstSpawn", totalEnemiesFirstSpawn);
    fields("shareOfTime", shareOfTime);
    fields("customSpawns", customSpawns);
    fields("passiveCustomSpawns", passiveCustomSpawns);
    fields("firstHordeEnemyProbabilities", firstHordeEnemyProbabilities);
    fields("secondHordeEnemyProbabilities", secondHordeEnemyProbabilities);
    fields("thirdHordeEnemyProbabilities", thirdHordeEnemyProbabilities);
    fields("firstEliteEnemyModels", firstEliteEnemyModels);
    fields("secondEliteEnemyModels", secondEliteEnemyModels);
    fields("bossEnemyModels", bossEnemyModels);
    fields("isAlliedCharactersLimited", isAlliedCharactersLimited);
    fields("alliedCharactersLimitQuantity", alliedCharactersLimitQuantity);
}

// --- Zones ---

EnemyUnitModelSO* InteractiveZoneSO::GiveRandomPonderedEnemyModel() const {
    return DrawEnemy(EnemyProbablityData);
}

EnemyUnitModelSO* InteractiveZoneSO::GiveRandomPonderedEnemySurvivalModel() const {
    return DrawEnemy(SurvivalEnemyProbablityData);
}

int InteractiveZoneSO::GetTotalTime(const InteractiveLevelSO& level) const {
    return Shorten(totalTime, level);
}

std::array<int, wavesOfLevel> InteractiveZoneSO::GetWaveTimes(const InteractiveLevelSO& level) const {
    std::array times = {firstHordeSpawnTime,  firstEliteSpawnTime, secondHordeSpawnTime,
                        secondEliteSpawnTime, thirdHordeSpawnTime, 0};
    for (int& time : times) time = Shorten(time, level);
    return times;
}

std::shared_ptr<InteractiveZoneInstance> InteractiveZoneSO::GetInstance() {
    auto zone = std::make_shared<InteractiveZoneInstance>();
    zone->ZoneLevelsInstances = GetNewInstances(zoneLevels);
    return zone;
}

void InteractiveZoneSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("zoneName", zoneName);
    fields("zoneIndex", zoneIndex);
    fields("zoneLevels", zoneLevels);
    fields("usualRewards", usualRewards);
    fields("reward2", reward2);
    fields("reward3", reward3);
    fields("energyNeeded", energyNeeded);
    fields("reinforcementsNormalLevel", reinforcementsNormalLevel);
    fields("reinforcementsPremiumLevel", reinforcementsPremiumLevel);
    fields("humanSpawnerMultiplier", humanSpawnerMultiplier);
    fields("baseHealthEnemies", baseHealthEnemies);
    fields("multiplierHealthEnemiesPerWave", multiplierHealthEnemiesPerWave);

    fields("baseEnemiesPerWave", baseEnemiesPerWave);
    fields("minExtraEnemiesPerWave", minExtraEnemiesPerWave);
    fields("maxExtraEnemiesPerWave", maxExtraEnemiesPerWave);
    fields("timeBetweenSpawns", timeBetweenSpawns);
    fields("HordeDefenseEnemyBossModelList", HordeDefenseEnemyBossModelList);
    fields("EnemyProbablityData", EnemyProbablityData);
    fields("skinProbabilityData", skinProbabilityData);
    fields("mapBackgroundSprite", mapBackgroundSprite);
    fields("defenseScenery", defenseScenery);

    fields("SurvivalHordeDefenseEnemyBossModelList", SurvivalHordeDefenseEnemyBossModelList);
    fields("SurvivalEnemyProbablityData", SurvivalEnemyProbablityData);
    fields("SurvivalSkinProbabilityData", SurvivalSkinProbabilityData);
    fields("SurvivalMapSprite", SurvivalMapSprite);
    fields("totalTime", totalTime);
    fields("firstDecisionTime", firstDecisionTime);
    fields("decisionsTime", decisionsTime);
    fields("firstHordeSpawnTime", firstHordeSpawnTime);
    fields("secondHordeSpawnTime", secondHordeSpawnTime);
    fields("thirdHordeSpawnTime", thirdHordeSpawnTime);
    fields("firstEliteSpawnTime", firstEliteSpawnTime);
    fields("secondEliteSpawnTime", secondEliteSpawnTime);
}

void InteractiveZoneSO::Complete() {
    for (InteractiveLevelSO* level : zoneLevels) {
        if (level && !level->rewardGold.specificationResource)
            static_cast<LevelRewards&>(*level) = usualRewards;
    }
}

void InteractiveZoneSO::Check(const ContentComplaint& complain) const {
    for (int i = 0; i < std::ssize(zoneLevels); ++i) {
        if (zoneLevels[i] && zoneLevels[i]->levelIndex != i + 1)
            complain(fmt::format("zoneLevels: the levelIndex of {} must be {}", zoneLevels[i]->ID, i + 1));
    }
}

bool InteractiveZoneInstance::IsLevelUnlocked(int index) const {
    return index == 0 || ZoneLevelsInstances[index - 1]->isCompleted;
}

bool InteractiveZoneInstance::ZoneCompleted() const {
    return std::ranges::all_of(ZoneLevelsInstances, [](const auto& level) { return level->isCompleted; });
}

int InteractiveZoneInstance::GetTotalZoneStars() const {
    int stars = 0;
    for (const auto& level : ZoneLevelsInstances) stars += level->starsGetted;
    return stars;
}

int InteractiveZoneInstance::FindNextPlayableLevel() const {
    const int last = static_cast<int>(ZoneLevelsInstances.size()) - 1;
    for (int i = last; i >= 0; --i) {
        if (ZoneLevelsInstances[i]->isCompleted) return std::min(i + 1, last);
    }
    return 0;
}

// --- Maps ---

std::shared_ptr<InteractiveMapInstance> InteractiveMapSO::GetInstance() {
    auto map = std::make_shared<InteractiveMapInstance>();
    map->MapZonesInstances = GetNewInstances(mapZones);
    return map;
}

void InteractiveMapSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("mapZones", mapZones);
}

void InteractiveMapSO::Check(const ContentComplaint& complain) const {
    if (mapZones.empty()) complain("mapZones is empty");
}

bool InteractiveMapInstance::IsZoneUnlocked(int index) const {
    return index == 0 || MapZonesInstances[index - 1]->ZoneCompleted();
}

int InteractiveMapInstance::CountStars() const {
    int stars = 0;
    for (const auto& zone : MapZonesInstances) stars += zone->GetTotalZoneStars();
    return stars;
}

int InteractiveMapInstance::CountLevels() const {
    std::size_t levels = 0;
    for (const auto& zone : MapZonesInstances) levels += zone->ZoneLevelsInstances.size();
    return static_cast<int>(levels);
}

int InteractiveMapInstance::GiveLastPlayeableZone() const {
    const int last = static_cast<int>(MapZonesInstances.size()) - 1;
    int index = 0;
    while (index < last && MapZonesInstances[index]->ZoneCompleted()) ++index;
    return index;
}

InteractiveLevelInstance* InteractiveMapInstance::FindLevel(const InteractiveLevelSO* level) const {
    for (const auto& zone : MapZonesInstances) {
        for (const auto& record : zone->ZoneLevelsInstances) {
            if (record->GetModel() == level) return record.get();
        }
    }
    return nullptr;
}

InteractiveMapInstance* GetSpecialOpsMap() {
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player || player->specialOpsMapsInstancesList.empty()) return nullptr;
    return player->specialOpsMapsInstancesList.front().get();
}
