#pragma once

#include "framework/date_time.h"
#include "records/battle/enemies.h"
#include "records/player/resources.h"

class FieldScenery;
class HordeSurvivalMapData;
class InteractiveLevelInstance;
class InteractiveMapInstance;
class InteractiveZoneInstance;

// A map has zones, a zone has levels, and each of them has a saved record. What is open follows from these
// records and is not saved itself.

constexpr int wavesOfLevel = 6;  // the last one brings the boss
constexpr int starsOfLevel = 3;

// Each threshold is higher than the one before it, and the last one is 1.
using EnemyTable = std::vector<EnemyProbablityData>;
// Returns the first enemy whose threshold is not below `draw`, or otherwise the last one.
EnemyUnitModelSO* PickEnemy(const EnemyTable& table, float draw);

// What a win pays: gold for one star, gold and gems for two, and gold, gems and parts for three, but only if
// the player had fewer stars before. The fixed parts are always paid.
struct LevelRewards {
    Specification rewardGold;  // its big number is in hours of the idle chest's gold
    Specification rewardGems, rewardParts, fixedRewardParts;

    void Fields(FieldList& fields);
};

class InteractiveLevelSO : public ModelSO<InteractiveLevelInstance>, public LevelRewards {
public:
    bool isSurvival = false;  // false: a defense level
    int levelIndex = 1;       // within its zone
    IdleNumber multiplierHealthEnemiesLevel = {1.1f, 0};
    std::vector<int> totalEnemiesPerWave;

    // For survival levels only.
    HordeSurvivalMapData* SurvivalMapPrefab = nullptr;
    int totalEnemiesFirstSpawn = 0;
    float shareOfTime = 1;      // factor for the zone's countdown and the times of its waves
    bool customSpawns = false;  // use the tables below instead of the zone's
    EnemyTable passiveCustomSpawns;
    EnemyTable firstHordeEnemyProbabilities, secondHordeEnemyProbabilities, thirdHordeEnemyProbabilities;
    std::vector<EnemyUnitModelSO*> firstEliteEnemyModels, secondEliteEnemyModels, bossEnemyModels;
    bool isAlliedCharactersLimited = false;
    int alliedCharactersLimitQuantity = 0;

    // Waves 1, 3 and 5 have tables of their own. All others use the passive one.
    EnemyUnitModelSO* GiveCustomPonderedEnemySurvivalModel(int wave) const;
    EnemyUnitModelSO* GiveCustomPassivePonderedEnemySurvivalModel() const;

    void Fields(FieldList& fields) override;
};

class InteractiveLevelInstance : public Instance<InteractiveLevelSO> {
public:
    bool isCompleted = false;
    int starsGetted = 0;  // the best result
};

class InteractiveZoneSO : public ModelSO<InteractiveZoneInstance> {
public:
    std::string zoneName;
    int zoneIndex = 1;
    std::vector<InteractiveLevelSO*> zoneLevels;  // in the order in which they open
    LevelRewards usualRewards;                    // for levels that have no rewards of their own
    // Shown as the rewards of the second and third star milestones. The server decides what is really paid.
    Specification reward2, reward3;
    Specification energyNeeded;

    // Levels of the characters who join when the player picks their card.
    int reinforcementsNormalLevel = 0, reinforcementsPremiumLevel = 0;
    float humanSpawnerMultiplier = 1;
    IdleNumber baseHealthEnemies = {100, 0}, multiplierHealthEnemiesPerWave = {1.25f, 0};

    // For defense levels.
    int baseEnemiesPerWave = 1, minExtraEnemiesPerWave = 1, maxExtraEnemiesPerWave = 1;  // enemies per batch
    float timeBetweenSpawns = 1;                                                         // seconds
    std::vector<EnemyUnitModelSO*> HordeDefenseEnemyBossModelList;
    EnemyTable EnemyProbablityData;
    std::vector<SkinStyleProbabilityData> skinProbabilityData;
    std::string mapBackgroundSprite;
    FieldScenery* defenseScenery = nullptr;

    // For survival levels. A wave starts when the countdown reaches its time.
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
    std::array<int, wavesOfLevel> GetWaveTimes(const InteractiveLevelSO& level) const;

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
    int FindNextPlayableLevel() const;  // index of that level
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
    bool isLocked = false;  // saved, but not used

    bool IsZoneUnlocked(int index) const;
    int CountStars() const;
    int CountLevels() const;
    int GiveLastPlayeableZone() const;  // index of that zone
    // Returns null for a level of another map.
    InteractiveLevelInstance* FindLevel(const InteractiveLevelSO* level) const;
};

// The player's record of the first map; null while there is no player.
InteractiveMapInstance* GetSpecialOpsMap();

// Passes the chosen level from the map to a game mode, and the played one back to the main game. Get it with
// `Shared`; it is never saved.
class HordeDefenseDataSO : public Asset {
public:
    InteractiveZoneSO* InteractiveZoneModel = nullptr;  // chosen on the map
    InteractiveLevelSO* InteractiveLevelModel = nullptr;
    InteractiveZoneSO* LastPlayedInteractiveZoneModel = nullptr;  // set until the map has been reopened
    InteractiveLevelSO* LastPlayedInteractiveLevelModel = nullptr;
};

// When the current recharge period of the energy began.
class EnergyRechargeSO : public SerializableDataAsset {
public:
    DateTime lastUpdateDateTime;
};
