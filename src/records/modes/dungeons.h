#pragma once

#include "engine/geometry.h"
#include "engine/objects/event.h"
#include "framework/idle_number.h"
#include "framework/instance.h"

class AudioClip;
class CampaignPaceSO;
class DungeonInstance;
class EnemyUnitModelSO;
class EnvironmentSO;
class GameModeSO;
class ModularZombieSkinSO;
class RaritySO;
class ResourceConfigurationSO;
class ShopSectionSO;
class UnlockeableSlotSO;

// Every day, keys and tickets are refilled to this number. Players who have more keep them.
inline constexpr int keysPerDay = 2;

// A fight against the clock in its own game mode. Entering needs a key, but only a run that pays uses it up.
class DungeonSO : public ModelSO<DungeonInstance> {
public:
    std::string dungeonName;  // also the name of its window
    int adEntranceLimit = 0;  // entries by video per day; the main screen sets it
    UnlockeableSlotSO* unlockeableSlotSO = nullptr;
    ResourceConfigurationSO* dungeonKeySO = nullptr;
    ResourceConfigurationSO* rewardCurrencySO = nullptr;
    GameModeSO* dungeonGameModeSO = nullptr;
    EnvironmentSO* dungeonEnvironmentSO = nullptr;
    AudioClip* music = nullptr;
    int secondsTimer = 40;

    // What the dungeon's poster shows.
    std::string task;
    Color color;
    std::string tarselRudoreBackgroundSprite, tarselRudoreTypeSprite;
    std::vector<ModularZombieSkinSO*> lineUp;  // the main figure first, then those beside it

    // The dungeon's name in preferences, videos and reports, such as "BossRush".
    std::string GetCodeName() const;

    void Fields(FieldList& fields) override;

protected:
    void CheckPlayable(const ContentComplaint& complain) const;
};

// A dungeon with levels; each win opens the next one. Row 0 of its tables is for level 1.
class LevelDungeonSO : public DungeonSO {
public:
    // If `pace` is set, the table of boss lives is calculated, not written by hand: each level has
    // `lifeFactor` times the life of the boss that ends the campaign round of the same number, counted across
    // all difficulties.
    CampaignPaceSO* pace = nullptr;
    double lifeFactor = 1;
    std::vector<IdleNumber> bossLifeAmounts;

    int CountLevels() const { return static_cast<int>(bossLifeAmounts.size()); }

    void Fields(FieldList& fields) override;

protected:
    void CheckTable(const ContentComplaint& complain, std::string_view name,
                    const std::vector<IdleNumber>& table) const;
};

class BossRushDungeonSO : public LevelDungeonSO {
public:
    // The first boss has this many percent less life than the average, and the last boss that much more.
    float bossLifePercentage = 20;
    std::vector<EnemyUnitModelSO*> modularBossList;
    double attackFactor = 1;
    std::vector<IdleNumber> bossATKAmounts;
    std::vector<IdleNumber> bossGemAmounts;  // whole numbers in `value`; the server's amounts take precedence

    // This boss's share of the level's life.
    IdleNumber GetBossLife(int level, int boss) const;

    void Fields(FieldList& fields) override;
    void Complete() override;
    void Check(const ContentComplaint& complain) const override;
};

class GoldRushDungeonSO : public LevelDungeonSO {
public:
    EnemyUnitModelSO* modularBoss = nullptr;
    std::vector<IdleNumber> bossGoldAmounts;  // before bonuses; the server's amounts take precedence

    void Fields(FieldList& fields) override;
    void Complete() override;
    void Check(const ContentComplaint& complain) const override;
};

class ZombieKingDungeonSO : public DungeonSO {
public:
    EnemyUnitModelSO* zombieKingEnemy = nullptr;
    IdleNumber lifeMultiplierBase, atkMultiplierBase;  // relative to the campaign's first boss
    IdleNumber infiniteLifeFactor, infiniteAtkFactor;  // factors for each time the king gets up again
    std::vector<RaritySO*> allowedRarities;
    std::vector<ShopSectionSO*> permitedShopSections;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class DungeonInstance : public Instance<DungeonSO> {
public:
    // In dungeons with levels, `record` is the number of cleared levels, and `selectedRecord` the index of
    // the chosen one. For the zombie king, they are the best round and the best damage.
    std::string record = "0", selectedRecord = "0";
    int adCount = 0;  // entries by video today
    bool unlocked = false;

    int GetRecord() const;

    // For dungeons with levels. Both return a level that exists, whatever the save says.
    int GetHighestOpenLevel() const;
    int GetSelectedLevel() const;
    void SelectLevel(int level);
    // Call this when the chosen level is won. If it was the highest open one, opens and chooses the next.
    void ClearSelectedLevel();
};

// The player's record of this dungeon.
DungeonInstance& GetDungeonInstance(const DungeonSO& dungeon);

// Raised when the player returns from a run to the main screen, however the run ended.
Event<>& OnDungeonExitted();
// If the run was finished and paid, `OnUpDungeon` follows, and then the event of that dungeon.
Event<>& OnUpDungeon();
Event<>& OnBossRushCompleted();
Event<>& OnGoldRushCompleted();
Event<>& OnZombieKingCompleted();
