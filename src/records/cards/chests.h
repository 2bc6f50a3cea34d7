#pragma once

#include "framework/date_time.h"
#include "records/cards/card_pool.h"

class ChestInstance;
class GameplayQuestTypeSO;
class ShopSectionSO;
class UnlockeableSlotSO;

// The chest that fills while the player is away, and the bonus chest that it offers for a video.
class ChestSO : public ModelSO<ChestInstance> {
public:
    float minTime = 0, maxTime = 0;  // minutes: from when it can be opened, and when it is full
    float offlineMultiplier = 0;     // of all its gold
    int minGears = 1, maxGears = 1;  // cards of the emptiest, and of a full one
    int chestCardsLimit = 1;         // different ones among them

    int bonusCooldownTime = 0;  // minutes
    int bonusCardsLimit = 1;
    float bonusCardsDivisor = 1, bonusGoldDivisor = 1;  // of a full chest

    CardPool summonObjects;
    ShopSectionSO* oddsSection = nullptr;    // its level and table give the odds,
    std::vector<RaritySO*> allowedRarities;  // and these take the first columns of that table
    UnlockeableSlotSO* unlockableChest = nullptr;

    int GetNGears(float minutes) const;
    // One entry for each model with the copies drawn, lowest rarity first. Once there are `limit` entries,
    // the other draws repeat one of them.
    Cards GenerateChestCards(int count, int limit) const;
    Cards GenerateBonusCards() const;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class ChestInstance : public Instance<ChestSO> {
public:
    DateTime oldDate;           // last emptied
    float sessionPlaytime = 0;  // minutes, as last read
    DateTime lastBonusDate;
    bool hasGreeted = false;  // not saved: it opens by itself only once after a load

    // Since it was last emptied, up to a full chest. Never below 0, whatever the clock says.
    float CalculateOfflineTime() const;
    int GetTimeToUnlock() const;  // 0 when it can be had
};

// The winged chest that crosses the fight now and then.
class FlyingChestSO : public Asset {
public:
    int minTimeSeconds = 0, maxTimeSeconds = 0;  // from one to the next
    UnlockeableSlotSO* unlockableFlyingChest = nullptr;

    bool isGoldRewardInChestMin =
        true;  // so many minutes of the idle chest, or else so many times a boss's gold
    int rewardInMinutes = 30;
    float goldFlyingMultiplier = 1;
    int gemReward = 0;
    std::string goldText, gemText;
    std::string goldChestIcon, gemChestIcon;
    std::vector<GameplayQuestTypeSO*> maximumProbabilityQuestsList;  // during these missions all hold gems

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// Each is raised once its chest is paid, before the save.
Event<>& OnChestClaimed();
Event<>& OnBonusChestClaimed();
Event<>& OnFlyingChestClaimed();
