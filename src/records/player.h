#pragma once

#include "records/calendars.h"
#include "records/campaign.h"
#include "records/characters.h"
#include "records/chests.h"
#include "records/companions.h"
#include "records/dungeons.h"
#include "records/gear.h"
#include "records/lessons.h"
#include "records/perks.h"
#include "records/quests.h"
#include "records/research.h"
#include "records/rewards.h"
#include "records/skills.h"
#include "records/special_ops.h"
#include "records/statistics.h"
#include "records/tap_power.h"
#include "records/unlocking.h"
#include "records/vip.h"
#include "records/zombie_collection.h"

// The player's whole state: one profile, and from it hangs what he is, owns and has reached.
//
//     if (PlayerGameplayDataInstance* player = GetPlayerData()) player->GetStatistic(attack)->level;
//
// Beside it stand the wallet and the lists that belong to one feature alone (mine, season pass, shop ...),
// each found with `Shared` (shared.h). Every load builds the profile anew: keep no record across it.

class PlayerGameplayDataInstance;
class PlayerProfileInstance;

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
    std::vector<std::shared_ptr<StatisticInstance>> Statistics;
    std::shared_ptr<PlayerInstance> currentPlayerCharacter;  // none only while content has no characters
    GearPlayerConfiguration gearPlayerConfiguration;
    SkillPlayerConfiguration skillPlayerConfiguration;
    CompanionPlayerConfiguration companionPlayerConfiguration;
    std::shared_ptr<TapPowerItemInstance> tapPowerItem = std::make_shared<TapPowerItemInstance>();
    std::vector<std::shared_ptr<PlayerInstance>> charactersList;
    QuestConfiguration questConfiguration;
    GlobalLevelProgression globalLevelProgression;     // where he fights
    GlobalLevelProgression maxGlobalLevelProgression;  // the best he reached
    std::shared_ptr<ChestInstance> currentChest = std::make_shared<ChestInstance>();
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
    void Check(const ContentComplaint& complain) const override;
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
