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
    // A quest that names one of these four follows it, whatever its type.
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

    // The step that completes the quest may go beyond the target; from then on nothing changes.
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

// A milestone: pays random cards, or else copies of the gift cards, or else its resource.
class DailyChallengeRewardSO : public ModelSO<DailyChallengeRewardInstance> {
public:
    int targetAmount = 0;  // claimed quests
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

// Quests over several days, with rewards for the sum of them.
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
    bool active = false;           // its button is on the shelf
    int totalQuestsCompleted = 0;  // the points: one for each claimed quest

    std::vector<DailyChallengeQuestInstance*> ListQuests() const;  // of all days, open or not
};
class DailyChallengeInstanceCollection : public InstanceListSO<DailyChallengeInstance> {};

DailyChallengeInstance& GetDailyChallenge();
