#pragma once

#include "engine/objects/event.h"
#include "framework/idle_number.h"
#include "framework/instance.h"

class ResearchInstance;
class StatisticSO;

// One step of a research.
class ResearchStructInfo {
public:
    IdleNumber costUpgrade;      // ore
    IdleNumber multiplierBonus;  // the whole bonus once the step is done
    int minutesTimeResearch = 0;

    void Fields(FieldList& fields);
};

class ResearchSO : public ModelSO<ResearchInstance> {
public:
    std::vector<ResearchStructInfo> researchStructInfo;
    StatisticSO* statisticModel = nullptr;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class ResearchInstance : public Instance<ResearchSO> {
public:
    int levelResearch = 0;
    std::string dateTimeResearchGoal = "N";  // when the running step ends; "N" while none runs
    int adsViewed = 0;

    // The bonus of the reached level; 0 before the first.
    IdleNumber GetBonus() const;
};

// A step is done, and counted in `levelResearch`.
Event<>& OnResearchCompleted();
