#pragma once

#include "framework/date_time.h"
#include "records/battle/campaign.h"
#include "records/characters/companions.h"
#include "records/characters/gear.h"
#include "records/liveops/quests.h"
#include "records/player/rewards.h"
#include "records/skills/skills.h"

// The player's whole state: one profile, and from it hangs what he is, owns and has reached.
//
//     if (PlayerGameplayDataInstance* player = GetPlayerData()) player->GetStatistic(attack)->level;
//
// Beside it stand the wallet and the lists that belong to one feature alone (mine, season pass, shop ...),
// each found with `Shared` (shared.h). Every load builds the profile anew: keep no record across it.

// Only named here: a change to one feature's records must not rebuild the whole game.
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

// What a new player's state is made of. Of all kinds of content that are not named here he gets a record of
// every model, in the order of the content files.
class PlayerGameplayDataSO : public ModelSO<PlayerGameplayDataInstance> {
public:
    std::vector<StatisticSO*> statistics;                  // those that gold buys, as the screen lists them
    GlobalLevelDifficultySO* defaultDifficulty = nullptr;  // the first there is, unless the file names one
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
    std::shared_ptr<PlayerInstance> currentPlayerCharacter;  // none only while content has no characters
    GearPlayerConfiguration gearPlayerConfiguration;
    SkillPlayerConfiguration skillPlayerConfiguration;
    CompanionPlayerConfiguration companionPlayerConfiguration;
    std::shared_ptr<TapPowerItemInstance> tapPowerItem;
    std::vector<std::shared_ptr<PlayerInstance>> charactersList;
    QuestConfiguration questConfiguration;
    GlobalLevelProgression globalLevelProgression;     // where he fights
    GlobalLevelProgression maxGlobalLevelProgression;  // the best he reached
    std::shared_ptr<ChestInstance> currentChest;
    std::vector<std::shared_ptr<PerkInstance>> perkInstances;
    std::vector<std::shared_ptr<ResearchInstance>> researchInstances;
    std::vector<std::shared_ptr<FunelUnitInstance>> funelInstancesList;
    std::vector<std::shared_ptr<DungeonInstance>> dungeonInstancesList;
    std::vector<std::shared_ptr<InteractiveMapInstance>> specialOpsMapsInstancesList;
    std::vector<std::shared_ptr<DailyLoginDataInstance>> DailyLoginDataInstancesList;
    std::vector<std::shared_ptr<ProgressionRewardsLootInstance>> ProgressionRewardsLootInstancesList;
    std::shared_ptr<VIPLevelInstance> VIPLevelInstance;  // none until purchases have been counted
    std::vector<std::shared_ptr<ZombieCollectionInstance>> ZombieCollectionInstanceList;
    int totalRouletteDaily = 5;  // spins left today
    int totalRouletteVip = 0;
    DateTime timeTillNextRoulette;
    IdleNumber totalPowerPlayer;  // as last shown
    std::vector<std::shared_ptr<UnlockeableSlotInstance>> UnlockedSlots;

    // The player's record of this statistic, or none.
    StatisticInstance* GetStatistic(const StatisticSO* model) const;
    // In slot order; each skill learns which slot it sits in.
    std::vector<std::shared_ptr<SkillInstance>> GetPlayerEquipedSkills() const;
    std::vector<std::shared_ptr<CompanionInstance>> GetPlayerEquipedCompanions() const;
    // A new card joins those of its kind; of one that he has he gets one more copy.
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
    class RewardData RewardData;
    Event<> onNameUpdated;

    // Leaves out what would cut a save apart (~ | *) and control characters, and cuts what is too long.
    void SetName(std::string_view name);
    const std::string& GetName() const { return playerName; }
};

// Holds the one profile.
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

// The player's profile and state; none before a save was loaded.
PlayerProfileInstance* GetPlayerProfile();
PlayerGameplayDataInstance* GetPlayerData();
