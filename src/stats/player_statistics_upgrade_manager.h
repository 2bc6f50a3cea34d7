#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "framework/serializable_data_asset.h"

class StatisticInstance;
class StatisticSO;

// How fast a button buys while it is held.
class UpgradePressingTimingRulesSO : public SerializableDataAsset {
public:
    float originalDelaySeconds = 0.4f;     // from the first purchase to the second
    float minimumDelaySeconds = 0.04f;     // at the end, all delays are this long
    float diminishingDelayFactor = 0.05f;  // seconds by which each delay is shorter than the last

    float GetNextDelay(float seconds) const {
        return seconds <= minimumDelaySeconds ? minimumDelaySeconds : seconds - diminishingDelayFactor;
    }
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// Buys levels of the soldier's statistics, and unlocks those whose condition has been met.
class PlayerStatisticsUpgradeManager : public Component {
public:
    Event<StatisticInstance*> OnUpgradeStatisticCalled;  // the player tries to buy a level
    Event<StatisticInstance*> OnUpgradedStatistic;       // the player has bought a level
    Event<> OnStatisticUnlocked;

    bool CanAfford(const StatisticInstance& statistic) const;
    // Pays the price that is shown and raises the statistic by one level. Buys nothing if the statistic is
    // locked, at its last level or too expensive.
    void UpgradeStatistic(StatisticInstance& statistic);
    void TryToUnlockAllStats();

    void Start() override;
};

// Returns the statistic to upgrade for the current mission, or null. While the one that the mission names is
// locked, returns the one that unlocks it.
const StatisticSO* FindStatisticForMission();
