#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "framework/serializable_data_asset.h"

class StatisticInstance;

// How fast a held button buys.
class UpgradePressingTimingRulesSO : public SerializableDataAsset {
public:
    float originalDelaySeconds = 0.4f;     // from the first purchase to the second
    float minimumDelaySeconds = 0.04f;     // it never gets faster than this
    float diminishingDelayFactor = 0.05f;  // seconds that each further wait is shorter

    float GetNextDelay(float seconds) const {
        return seconds <= minimumDelaySeconds ? minimumDelaySeconds : seconds - diminishingDelayFactor;
    }
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// Buys levels of the soldier's statistics, and opens those whose time has come.
class PlayerStatisticsUpgradeManager : public Component {
public:
    Event<StatisticInstance*> OnUpgradeStatisticCalled;  // the player asks for a level
    Event<StatisticInstance*> OnUpgradedStatistic;       // he has paid for it and got it
    Event<> OnStatisticUnlocked;

    bool CanAfford(const StatisticInstance& statistic) const;
    // Pays the price that is shown and raises the statistic by a level. Does nothing when it is locked or too
    // dear.
    void UpgradeStatistic(StatisticInstance& statistic);
    void TryToUnlockAllStats();

    void Start() override;
};
