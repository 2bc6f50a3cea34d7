#pragma once

#include "framework/date_time.h"
#include "records/battle/enemies.h"
#include "records/player/resources.h"

class FieldScenery;
class HordeSurvivalMapData;
class InteractiveLevelInstance;
class InteractiveMapInstance;
class InteractiveZoneInstance;

// A map holds zones, a zone holds levels, and each of them has its saved record. What is open follows from
// the records and is never stored.

constexpr int wavesOfLevel = 6;  // the last one brings the boss
constexpr int starsOfLevel = 3;

// Rising thresholds, the last is 1.
using EnemyTable = std::vector<EnemyProbablityData>;
// The first whose threshold is not below `draw`, or else the last.
EnemyUnitModelSO* PickEnemy(const EnemyTable& table, float draw);

// What a win pays: gold for one star, gems too for two, parts too for three, and the fixed parts every time.
struct LevelRewards {
    Specification rewardGold;  // its big number counts hours of the idle chest
    Specification rewardGems, rewardParts, fixedRewardParts;

    void Fields(FieldList& fields);
};

class InteractiveLevelSO : public ModelSO<InteractiveLevelInstance>, public LevelRewards {
public:
    bool isSurvival = false;  // or else a defense
    int levelIndex = 1;       // within its zone
    IdleNumber multiplierHealthEnemiesLevel = {1.1f, 0};
    std::vector<int> totalEnemiesPerWave;

    // Of survival levels only.
    HordeSurvivalMapData* SurvivalMapPrefab = nullptr;
    int totalEnemiesFirstSpawn = 0;
    float shareOfTime = 1;      // of its zone's countdown; the waves come closer together with it
    bool customSpawns = false;  // the tables below count in place of the zone's
    EnemyTable passiveCustomSpawns;
    EnemyTable firstHordeEnemyProbabilities, secondHordeEnemyProbabilities, thirdHordeEnemyProbabilities;
    std::vector<EnemyUnitModelSO*> firstEliteEnemyModels, secondEliteEnemyModels, bossEnemyModels;
    bool isAlliedCharactersLimited = false;
    int alliedCharactersLimitQuantity = 0;

    // The hordes 1, 3 and 5 have tables of their own; all others draw from the passive one.
    EnemyUnitModelSO* GiveCustomPonderedEnemySurvivalModel(int wave) const;
    EnemyUnitModelSO* GiveCustomPassivePonderedEnemySurvivalModel() const;

    void Fields(FieldList& fields) override;
};

class InteractiveLevelInstance : public Instance<InteractiveLevelSO> {
public:
    bool isCompleted = false;
    int starsGetted = 0;  // the best grade
};

class InteractiveZoneSO : public ModelSO<InteractiveZoneInstance> {
public:
    std::string zoneName;
    int zoneIndex = 1;
    std::vector<InteractiveLevelSO*> zoneLevels;  // in the order in which they open
    LevelRewards usualRewards;                    // of those levels that name none
    Specification reward2, reward3;               // what the later milestones of stars show
    Specification energyNeeded;

    int reinforcementsNormalLevel = 0, reinforcementsPremiumLevel = 0;  // of who joins by a card
    float humanSpawnerMultiplier = 1;
    IdleNumber baseHealthEnemies = {100, 0}, multiplierHealthEnemiesPerWave = {1.25f, 0};

    // Defense.
    int baseEnemiesPerWave = 1, minExtraEnemiesPerWave = 1, maxExtraEnemiesPerWave = 1;  // of one batch
    float timeBetweenSpawns = 1;                                                         // seconds
    std::vector<EnemyUnitModelSO*> HordeDefenseEnemyBossModelList;
    EnemyTable EnemyProbablityData;
    std::vector<SkinStyleProbabilityData> skinProbabilityData;
    std::string mapBackgroundSprite;
    FieldScenery* defenseScenery = nullptr;

    // Survival. The waves' times are what the countdown shows when they come.
    std::vector<EnemyUnitModelSO*> SurvivalHordeDefenseEnemyBossModelList;
    EnemyTable SurvivalEnemyProbablityData;
    std::vector<SkinStyleProbabilityData> SurvivalSkinProbabilityData;
    std::string SurvivalMapSprite;
    int totalTime = 0, firstDecisionTime = 0, decisionsTime = 0;  // seconds
    int firstHordeSpawnTime = 0, secondHordeSpawnTime = 0, thirdHordeSpawnTime = 0;
    int firstEliteSpawnTime = 0, secondEliteSpawnTime = 0;

    EnemyUnitModelSO* GiveRandomPonderedEnemyModel() const;
    EnemyUnitModelSO* GiveRandomPonderedEnemySurvivalModel() const;
    int GetTotalTime(const InteractiveLevelSO& level) const;
    std::array<int, wavesOfLevel> GetWaveTimes(
        const InteractiveLevelSO& level) const;  // in the order of the waves

    std::shared_ptr<InteractiveZoneInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
    void Complete() override;
    void Check(const ContentComplaint& complain) const override;
};

class InteractiveZoneInstance : public Instance<InteractiveZoneSO> {
public:
    std::vector<std::shared_ptr<InteractiveLevelInstance>> ZoneLevelsInstances;
    bool zoneReward1Claimed = false, zoneReward2Claimed = false, zoneReward3Claimed = false;

    bool IsLevelUnlocked(int index) const;
    bool ZoneCompleted() const;
    int GetTotalZoneStars() const;
    int FindNextPlayableLevel() const;  // its place in the list
};

class InteractiveMapSO : public ModelSO<InteractiveMapInstance> {
public:
    std::vector<InteractiveZoneSO*> mapZones;  // in the order in which they open

    std::shared_ptr<InteractiveMapInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class InteractiveMapInstance : public Instance<InteractiveMapSO> {
public:
    std::vector<std::shared_ptr<InteractiveZoneInstance>> MapZonesInstances;
    bool isLocked = false;  // only saved

    bool IsZoneUnlocked(int index) const;
    int CountStars() const;
    int CountLevels() const;
    int GiveLastPlayeableZone() const;  // its place in the list
    // None for a level of another map.
    InteractiveLevelInstance* FindLevel(const InteractiveLevelSO* level) const;
};

// The player's record of the first map; none before a save was loaded.
InteractiveMapInstance* GetSpecialOpsMap();

// What the map tells a mode, and the mode tells the main game. Found with `Shared`, and never saved.
class HordeDefenseDataSO : public Asset {
public:
    InteractiveZoneSO* InteractiveZoneModel = nullptr;  // chosen on the map
    InteractiveLevelSO* InteractiveLevelModel = nullptr;
    InteractiveZoneSO* LastPlayedInteractiveZoneModel = nullptr;  // set until the map has opened again
    InteractiveLevelSO* LastPlayedInteractiveLevelModel = nullptr;
};

// From when energy that grows back is counted.
class EnergyRechargeSO : public SerializableDataAsset {
public:
    DateTime lastUpdateDateTime;
};
