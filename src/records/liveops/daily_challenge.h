#pragma once

#include "records/battle/campaign.h"
#include "records/new_instances.h"
#include "records/player/resources.h"

class CompanionSO;
class DailyChallengeDayInstance;
class DailyChallengeInstance;
class DailyChallengeQuestInstance;
class DailyChallengeRewardInstance;
class GearSO;
class InteractiveLevelSO;
class ShopSectionSO;
class StatisticSO;

enum class DailyChallengeQuestType {
    Weekly_Login,
    Try_Level,
    Enhance_Atk,
    Enhance_Hp,
    Enhance_CritChance,
    Enhance_DoubleShot,
    Watch_Ads,
    Complete_Research,
    Destroy_Mine_Tiles,
    Open_Flying_Chest,
    Clear_Boss_Rush,
    Clear_Gold_Rush,
    Clear_Zombie_King,
    Receive_Blessing,
    Enhance_Character,
    Complete_Zazozidoza,
    Complete_Deadplains,
    Summon_Gear,
    Summon_Skill,
    Summon_Companion
};
EnumNames NamesOf(DailyChallengeQuestType);

class DailyChallengeQuestSO : public ModelSO<DailyChallengeQuestInstance> {
public:
    std::string questDescription;
    DailyChallengeQuestType type = DailyChallengeQuestType::Weekly_Login;
    // If one of these four is set, it decides what the quest counts.
    GlobalLevelContext globalLevelContext;
    StatisticSO* statistic = nullptr;
    InteractiveLevelSO* targetLevel = nullptr;
    ShopSectionSO* shopSectionModel = nullptr;
    int targetAmount = 1;
    Specification reward;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
class DailyChallengeQuestInstance : public Instance<DailyChallengeQuestSO> {
public:
    int currentAmount = 0;
    bool isCompleted = false, isClaimed = false;

    // The step that completes the quest may exceed the target. After that, the amount no longer changes.
    void AddStep(int value);
    void SetValue(int value);
};
class DailyChallengeQuestInstanceCollection
    : public CollectionSO<std::shared_ptr<DailyChallengeQuestInstance>> {};

class DailyChallengeDaySO : public ModelSO<DailyChallengeDayInstance> {
public:
    std::vector<DailyChallengeQuestSO*> quests;
    std::shared_ptr<DailyChallengeDayInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
};
class DailyChallengeDayInstance : public Instance<DailyChallengeDaySO> {
public:
    DailyChallengeQuestInstanceCollection quests;
    bool isUnlocked = false;
};
class DailyChallengeDayInstanceCollection : public CollectionSO<std::shared_ptr<DailyChallengeDayInstance>> {
};

// A milestone. It gives random cards, copies of the gift cards or a resource: the first of these that is set.
class DailyChallengeRewardSO : public ModelSO<DailyChallengeRewardInstance> {
public:
    int targetAmount = 0;  // claimed quests needed
    bool isChestReward = false;
    int summonQuantity = 0;
    bool isGiftReward = false;
    int giftQuantity = 0;
    Specification reward;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};
class DailyChallengeRewardInstance : public Instance<DailyChallengeRewardSO> {
public:
    bool isCompleted = false, isClaimed = false;
};
class DailyChallengeRewardInstanceCollection
    : public CollectionSO<std::shared_ptr<DailyChallengeRewardInstance>> {};

// Quests over several days, with extra rewards for the total number of claimed quests.
class DailyChallengeSO : public ModelSO<DailyChallengeInstance> {
public:
    std::vector<DailyChallengeDaySO*> days;
    std::vector<DailyChallengeRewardSO*> rewards;
    std::vector<ShopSectionSO*> permittedShops;  // where a chest's cards come from
    GearSO *giftWeapon = nullptr, *giftHelmet = nullptr;
    CompanionSO* giftCompanion = nullptr;

    std::shared_ptr<DailyChallengeInstance> GetInstance() override;
    void Fields(FieldList& fields) override;
};
class DailyChallengeInstance : public Instance<DailyChallengeSO> {
public:
    DailyChallengeDayInstanceCollection dayInstances;
    DailyChallengeRewardInstanceCollection rewardInstances;
    bool active = false;           // whether its button is shown
    int totalQuestsCompleted = 0;  // the points: one for each claimed quest

    std::vector<DailyChallengeQuestInstance*> ListQuests() const;  // of all days, even locked ones
};
class DailyChallengeInstanceCollection : public InstanceListSO<DailyChallengeInstance> {};

DailyChallengeInstance& GetDailyChallenge();
