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

// What a day brings for each dungeon and for the world boss; who has more keeps them.
inline constexpr int keysPerDay = 2;

// A fight against the clock in a game mode of its own, for a key that comes back every day.
class DungeonSO : public ModelSO<DungeonInstance> {
public:
    std::string dungeonName;  // also that of its window
    int adEntranceLimit = 0;  // entries for a video, each day; the main screen works it out
    UnlockeableSlotSO* unlockeableSlotSO = nullptr;
    ResourceConfigurationSO* dungeonKeySO = nullptr;
    ResourceConfigurationSO* rewardCurrencySO = nullptr;
    GameModeSO* dungeonGameModeSO = nullptr;
    EnvironmentSO* dungeonEnvironmentSO = nullptr;
    AudioClip* music = nullptr;
    int secondsTimer = 40;

    // Its poster.
    std::string task;
    Color color;
    std::string tarselRudoreBackgroundSprite, tarselRudoreTypeSprite;
    std::vector<ModularZombieSkinSO*> lineUp;  // the star first, then those beside him

    // "BossRush": how preferences, videos and reports know it.
    std::string GetCodeName() const;

    void Fields(FieldList& fields) override;

protected:
    void CheckPlayable(const ContentComplaint& complain) const;
};

// One with levels, of which each win opens the next. Its tables go by the level's index: 0 is level 1.
class LevelDungeonSO : public DungeonSO {
public:
    // In place of a written table: each level has so many times the strength of the boss that ends the
    // campaign's round of the same number.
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
    float bossLifePercentage = 20;  // the first boss has so much less than the average, the last so much more
    std::vector<EnemyUnitModelSO*> modularBossList;
    double attackFactor = 1;
    std::vector<IdleNumber> bossATKAmounts;
    std::vector<IdleNumber> bossGemAmounts;  // whole numbers in `value`; the server has the last word

    // His share of the level's life.
    IdleNumber GetBossLife(int level, int boss) const;

    void Fields(FieldList& fields) override;
    void Complete() override;
    void Check(const ContentComplaint& complain) const override;
};

class GoldRushDungeonSO : public LevelDungeonSO {
public:
    EnemyUnitModelSO* modularBoss = nullptr;
    std::vector<IdleNumber> bossGoldAmounts;  // before the player's bonuses; the server has the last word

    void Fields(FieldList& fields) override;
    void Complete() override;
    void Check(const ContentComplaint& complain) const override;
};

class ZombieKingDungeonSO : public DungeonSO {
public:
    EnemyUnitModelSO* zombieKingEnemy = nullptr;
    IdleNumber lifeMultiplierBase, atkMultiplierBase;  // times the campaign's first boss
    IdleNumber infiniteLifeFactor, infiniteAtkFactor;  // each time he gets up
    std::vector<RaritySO*> allowedRarities;
    std::vector<ShopSectionSO*> permitedShopSections;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class DungeonInstance : public Instance<DungeonSO> {
public:
    // With levels: how many are cleared, and the index of the chosen one. The king's: the best round, and the
    // best damage.
    std::string record = "0", selectedRecord = "0";
    int adCount = 0;  // entries for a video today
    bool unlocked = false;

    int GetRecord() const;

    // For dungeons with levels. Whatever a save says, both are levels that there are.
    int GetHighestOpenLevel() const;
    int GetSelectedLevel() const;
    void SelectLevel(int level);
    // The chosen level is won: if it was the highest, the next one opens and is chosen.
    void ClearSelectedLevel();
};

// The player's record of this dungeon.
DungeonInstance& GetDungeonInstance(const DungeonSO& dungeon);

// The main screen is back from a run, however that ended.
Event<>& OnDungeonExitted();
// Then, if the run was finished and paid: this one, and the one of its dungeon.
Event<>& OnUpDungeon();
Event<>& OnBossRushCompleted();
Event<>& OnGoldRushCompleted();
Event<>& OnZombieKingCompleted();
