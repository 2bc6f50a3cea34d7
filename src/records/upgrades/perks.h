#pragma once

#include "framework/idle_number.h"
#include "framework/instance.h"

class PerkInstance;
class StatisticSO;

class PerkStatistic {
public:
    StatisticSO* statisticModel = nullptr;
    IdleNumber percentageToMultiplierPerLevel;
    IdleNumber percentageToMultiplierPerLevelInfinite;  // of an endless perk, from its second level on

    void Fields(FieldList& fields);
};

// A node of the mastery trees.
class PerkSO : public ModelSO<PerkInstance> {
public:
    class PerkStatistic perkStatistic;
    int maxPerkLevel = 1;
    bool isinfinite = false;

    void Fields(FieldList& fields) override;
};

class PerkInstance : public Instance<PerkSO> {
public:
    int levelPerk = 0;
};
