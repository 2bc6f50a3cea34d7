#pragma once

#include "framework/date_time.h"
#include "records/cards/card_pool.h"

class ChestInstance;
class GameplayQuestTypeSO;
class ShopSectionSO;
class UnlockeableSlotSO;

// The chest that fills over time, and the bonus chest that it offers for a video.
class ChestSO : public ModelSO<ChestInstance> {
public:
    float minTime = 0, maxTime = 0;  // minutes until it can be opened, and until it is full
    float offlineMultiplier = 0;     // factor for all its gold
    int minGears = 1, maxGears = 1;  // cards in the emptiest and in a full chest
    int chestCardsLimit = 1;         // at most this many different cards

    int bonusCooldownTime = 0;  // minutes
    int bonusCardsLimit = 1;
    float bonusCardsDivisor = 1, bonusGoldDivisor = 1;  // the bonus chest is a full chest, divided by these

    CardPool summonObjects;
    // The chest uses this section's odds at its current level. The first odds apply to `allowedRarities`, in
    // that order; the rest are ignored.
    ShopSectionSO* oddsSection = nullptr;
    std::vector<RaritySO*> allowedRarities;
    UnlockeableSlotSO* unlockableChest = nullptr;

    int GetNGears(float minutes) const;
    // Returns one card for each model, with the copies drawn, lowest rarity first. Once there are `limit`
    // different cards, further draws repeat one of them.
    Cards GenerateChestCards(int count, int limit) const;
    Cards GenerateBonusCards() const;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class ChestInstance : public Instance<ChestSO> {
public:
    DateTime oldDate;           // when the chest was last emptied
    float sessionPlaytime = 0;  // the last result of `CalculateOfflineTime`
    DateTime lastBonusDate;
    bool hasGreeted = false;  // not saved; the chest opens by itself only once after a load

    // Minutes since the chest was last emptied, up to those for a full chest. Never below 0, even if the
    // clock was set back.
    float CalculateOfflineTime() const;
    int GetTimeToUnlock() const;  // minutes until the next bonus chest; 0 if it is ready
};

// The winged chest that flies across the fight now and then.
class FlyingChestSO : public Asset {
public:
    int minTimeSeconds = 0, maxTimeSeconds = 0;  // time from one chest to the next
    UnlockeableSlotSO* unlockableFlyingChest = nullptr;

    // If true, a gold chest contains the idle chest's gold for `rewardInMinutes`. Otherwise, it contains
    // `goldFlyingMultiplier` times the gold of the stage's boss.
    bool isGoldRewardInChestMin = true;
    int rewardInMinutes = 30;
    float goldFlyingMultiplier = 1;
    int gemReward = 0;
    std::string goldText, gemText;
    std::string goldChestIcon, gemChestIcon;
    // During these missions, every flying chest contains gems.
    std::vector<GameplayQuestTypeSO*> maximumProbabilityQuestsList;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// Raised once the chest's contents are paid, before the game is saved.
Event<>& OnChestClaimed();
Event<>& OnBonusChestClaimed();
Event<>& OnFlyingChestClaimed();
