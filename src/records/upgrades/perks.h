#pragma once

#include "framework/idle_number.h"
#include "framework/instance.h"

class PerkInstance;
class ResourceConfigurationSO;
class StatisticSO;

class PerkStatistic {
public:
    StatisticSO* statisticModel = nullptr;
    IdleNumber percentageToMultiplierPerLevel;
    IdleNumber percentageToMultiplierPerLevelInfinite;  // for an endless perk, from its second level on

    void Fields(FieldList& fields);
};

// A node of the mastery trees.
class PerkSO : public ModelSO<PerkInstance> {
public:
    class PerkStatistic perkStatistic;
    int maxPerkLevel = 1;
    int costPerUpgrade = 1;
    bool isinfinite = false;
    ResourceConfigurationSO* currencyToAfford = nullptr;  // each tree has its own points

    int levelInTree = 1;                  // its row
    float column = 0;                     // -1 at the left, 1 at the right
    std::vector<PerkSO*> dependentPerks;  // once all are at their last level, this one opens

    IdleNumber GetBonus(int level) const;  // percent
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class PerkInstance : public Instance<PerkSO> {
public:
    int levelPerk = 0;
};
