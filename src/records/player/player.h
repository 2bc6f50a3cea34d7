#pragma once

#include "framework/date_time.h"
#include "records/battle/campaign.h"
#include "records/characters/companions.h"
#include "records/characters/gear.h"
#include "records/liveops/quests.h"
#include "records/skills/skills.h"
#include "records/unused/rewards.h"

// Most of the player's state: one profile, which holds what the player is, owns and has reached.
//
//     if (PlayerGameplayDataInstance* player = GetPlayerData()) player->GetStatistic(attack)->level;
//
// The wallet and the records of some features (mine, season pass, shop ...) are separate: get them with
// `Shared` (shared.h). Every load builds a new profile, so never keep one of its records across a load.

// Only declared here, so that a change to one feature's records does not recompile the whole game.
class ChestInstance;
class ChestSO;
class DailyLoginDataInstance;
class DungeonInstance;
class FunelUnitInstance;
class InteractiveMapInstance;
class PerkInstance;
class PlayerGameplayDataInstance;
class PlayerInstance;
class PlayerProfileInstance;
class ProgressionRewardsLootInstance;
class ResearchInstance;
class StatisticInstance;
class StatisticSO;
class TapPowerItemInstance;
class TapPowerItemSO;
class UnlockeableSlotInstance;
class VIPLevelInstance;
class ZombieCollectionInstance;

// What a new player's state is made of. The player also gets a record of every character, card, quest, perk
// and so on, in the order of the content files.
class PlayerGameplayDataSO : public ModelSO<PlayerGameplayDataInstance> {
public:
    std::vector<StatisticSO*> statistics;                  // bought with gold, in the order on the screen
    GlobalLevelDifficultySO* defaultDifficulty = nullptr;  // the first one, unless the file names another
    TapPowerItemSO* tapPowerItemSO = nullptr;
    ChestSO* chest = nullptr;

    std::shared_ptr<PlayerGameplayDataInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
    void Complete() override;
    void Check(const ContentComplaint& complain) const override;
};

class PlayerGameplayDataInstance : public Instance<PlayerGameplayDataSO> {
public:
    PlayerGameplayDataInstance();

    std::vector<std::shared_ptr<StatisticInstance>> Statistics;
    std::shared_ptr<PlayerInstance> currentPlayerCharacter;  // null only if the content has no characters
    GearPlayerConfiguration gearPlayerConfiguration;
    SkillPlayerConfiguration skillPlayerConfiguration;
    CompanionPlayerConfiguration companionPlayerConfiguration;
    std::shared_ptr<TapPowerItemInstance> tapPowerItem;
    std::vector<std::shared_ptr<PlayerInstance>> charactersList;
    QuestConfiguration questConfiguration;
    GlobalLevelProgression globalLevelProgression;     // where the soldier is fighting
    GlobalLevelProgression maxGlobalLevelProgression;  // the best one reached
    std::shared_ptr<ChestInstance> currentChest;
    std::vector<std::shared_ptr<PerkInstance>> perkInstances;
    std::vector<std::shared_ptr<ResearchInstance>> researchInstances;
    std::vector<std::shared_ptr<FunelUnitInstance>> funelInstancesList;
    std::vector<std::shared_ptr<DungeonInstance>> dungeonInstancesList;
    std::vector<std::shared_ptr<InteractiveMapInstance>> specialOpsMapsInstancesList;
    std::vector<std::shared_ptr<DailyLoginDataInstance>> DailyLoginDataInstancesList;
    std::vector<std::shared_ptr<ProgressionRewardsLootInstance>> ProgressionRewardsLootInstancesList;
    std::shared_ptr<VIPLevelInstance> VIPLevelInstance;  // null until purchases have been counted
    std::vector<std::shared_ptr<ZombieCollectionInstance>> ZombieCollectionInstanceList;
    int totalRouletteDaily = 5;  // spins left today
    int totalRouletteVip = 0;
    DateTime timeTillNextRoulette;
    IdleNumber totalPowerPlayer;  // as last shown
    std::vector<std::shared_ptr<UnlockeableSlotInstance>> UnlockedSlots;

    // The player's record of this statistic, or null.
    StatisticInstance* GetStatistic(const StatisticSO* model) const;
    // The equipped cards, in the order of their slots. `GetPlayerEquipedSkills` also sets `slotUsed` of each
    // skill.
    std::vector<std::shared_ptr<SkillInstance>> GetPlayerEquipedSkills() const;
    std::vector<std::shared_ptr<CompanionInstance>> GetPlayerEquipedCompanions() const;
    // Adds a new card, or another copy if the player has the card.
    void AddCard(const std::shared_ptr<ICard>& card);
    void AddCard(const std::vector<std::shared_ptr<ICard>>& cards);
};

class PlayerProfileSO : public ModelSO<PlayerProfileInstance> {
public:
    std::string _defaultPlayerName = "MR LORD";
    PlayerGameplayDataSO* _playerDataSO = nullptr;

    std::shared_ptr<PlayerProfileInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
};

class PlayerProfileInstance : public Instance<PlayerProfileSO> {
public:
    static constexpr int longestName = 20;  // characters

    std::string playerName;
    std::shared_ptr<PlayerGameplayDataInstance> GameplayDataInstance;
    class RewardData RewardData;  // no feature uses it yet
    Event<> onNameUpdated;

    // Leaves out control characters and the separators of saves (~ | *), and cuts off what is too long.
    void SetName(std::string_view name);
    const std::string& GetName() const { return playerName; }
};

// Holds the only profile.
class PlayerProfilesInstanceListSO : public CollectionSO<std::shared_ptr<PlayerProfileInstance>> {
public:
    bool ContainsPlayer(const std::shared_ptr<PlayerProfileInstance>& profile) const {
        return GetItemWithSameUID(profile) != nullptr;
    }
    std::vector<std::shared_ptr<PlayerProfileInstance>> GetAllNotIn(
        const PlayerProfilesInstanceListSO& other) const;
};

class PlayerProfilesModelListSO : public ModelListSO<PlayerProfileSO> {
public:
    PlayerProfileSO* GetRandomProfile() const { return GetRandomItem(); }
};

// The player's profile and state; null while there is no player.
PlayerProfileInstance* GetPlayerProfile();
PlayerGameplayDataInstance* GetPlayerData();
