#pragma once

#include <cstdint>
#include <optional>

#include "framework/date_time.h"
#include "records/new_instances.h"
#include "records/player/resources.h"

class CharacterUnitSO;
class SeasonPassInstance;
class SeasonPassLoopableRewardInstance;
class SeasonPassQuestInstance;
class SeasonPassRewardInstance;

enum class SeasonPassQuestType {
    None,
    Premium_Weekly_Login,
    Premium_Idle_Rewards,
    Clear_Gold_Rush,
    Try_Zombie_King,
    Destroy_Mine_Tiles,
    Clear_Stages,
    Summon_Skills,
    DefeatEnemies,
};
EnumNames NamesOf(SeasonPassQuestType);

class SeasonPassQuestTypeSO : public Asset {
public:
    std::string questDescription = "Try Zombie King";  // {0} is the quest's target
    SeasonPassQuestType questType = SeasonPassQuestType::None;

    void Fields(FieldList& fields) override;
};

class SeasonPassQuestSO : public ModelSO<SeasonPassQuestInstance> {
public:
    SeasonPassQuestTypeSO* questTypeSO = nullptr;
    int targetAmount = 1;
    bool isPremium = false;  // lasts a week instead of a day, and pays only if the player has the pass
    std::vector<Specification> rewards;  // only the first is paid

    std::string QuestDescription() const;
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
class SeasonPassQuestInstance : public Instance<SeasonPassQuestSO> {
public:
    int currentAmount = 0;
    bool isCompleted = false, isClaimed = false;

    bool IsPremium() const { return GetModel()->isPremium; }
    void SetCurrentAmount(int amount);  // completes the quest at its target, but keeps counting
    void Reset();
};

enum class RewardType { SummonBox, Character, Currency };
inline EnumNames NamesOf(RewardType) { return {"SummonBox", "Character", "Currency"}; }

class SeasonPassRewardSO : public ModelSO<SeasonPassRewardInstance> {
public:
    RewardType rewardType = RewardType::SummonBox;
    std::string rewardSprite = "icons/cards";  // the picture of a SummonBox
    int summonQuantity = 15;
    CharacterUnitSO* character = nullptr;
    std::vector<Specification> reward;  // only the first is paid

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
class SeasonPassRewardInstance : public Instance<SeasonPassRewardSO> {
public:
    bool isClaimable = false, isClaimed = false;

    void ResetReward() { isClaimable = isClaimed = false; }
};

// The chest that players can earn again and again after the last level.
class SeasonPassLoopableRewardSO : public ModelSO<SeasonPassLoopableRewardInstance> {
public:
    int summonQuantity = 35;  // cards
    int targetCurrency = 100;
    int maxRewards = 10;  // per season

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
class SeasonPassLoopableRewardInstance : public Instance<SeasonPassLoopableRewardSO> {
public:
    int totalCurrencyStored = 0, totalRewardsGiven = 0;
    bool isCompleted = false;  // a chest can be claimed, or all are claimed
    bool isClaimed = false;    // all chests of this season are claimed

    void SumCurrency(int value);
    void ProcessReward();  // subtracts the price of one chest, and counts the chest
    void UpdateFlags();
    void Reset();
};

class SeasonPassQuestListSO : public CollectionSO<std::shared_ptr<SeasonPassQuestInstance>> {};
class SeasonPassRewardListSO : public CollectionSO<std::shared_ptr<SeasonPassRewardInstance>> {};
class SeasonPassLoopableRewardListSO
    : public CollectionSO<std::shared_ptr<SeasonPassLoopableRewardInstance>> {};

class SeasonPassSO : public ModelSO<SeasonPassInstance> {
public:
    std::vector<SeasonPassQuestSO*> questList;
    std::vector<SeasonPassRewardSO*> freeRewardsList, premiumRewardsList;  // entry 0 is for level 1
    std::vector<SeasonPassLoopableRewardSO*> loopableRewardsList;
    std::string seasonPassTitle = "Welcome to the Army, Comrade!";
    CharacterUnitSO* seasonalCharacter = nullptr;
    std::string seasonalBackgroundSprite;

    std::shared_ptr<SeasonPassInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
};
class SeasonPassInstance : public Instance<SeasonPassSO> {
public:
    bool playerHasPremium = false;
    std::string seasonPassLimitDate = "NULL";  // "NULL" until the season's end is known
    DateTime began;                            // unknown in the player's first season
    SeasonPassQuestListSO QuestList;
    SeasonPassRewardListSO FreeRewardsList, PremiumRewardsList;
    SeasonPassLoopableRewardListSO LoopableRewardsList;

    // The time until the season ends, which happens at the same moment everywhere. Empty while that moment is
    // unknown.
    std::optional<std::int64_t> GetSecondsLeft() const;
    // True from the end of this season until the next one begins.
    bool IsOver() const { return GetSecondsLeft().value_or(1) <= 0; }
};
class SeasonPassInstanceListSO : public InstanceListSO<SeasonPassInstance> {};

SeasonPassInstance& GetSeasonPass();
