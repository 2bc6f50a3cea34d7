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

// The few numbers from which the steps of the whole tree follow: each costs and takes a part more than the
// last.
class ResearchPaceSO : public Asset {
public:
    double firstOre = 1, oreGrowth = 1;
    double firstMinutes = 1, minutesGrowth = 1;
    int mostMinutes = 1;

    void Fields(FieldList& fields) override;
};

class ResearchSO : public ModelSO<ResearchInstance> {
public:
    std::vector<ResearchStructInfo> researchStructInfo;  // entry n leads from level n to the next
    std::string researchTitle;
    int maxResearchLevel = 0;  // as many as it has steps, unless the file says
    std::string spriteResearch;
    std::string descriptionResearch;  // {0} is the bonus
    StatisticSO* statisticModel = nullptr;

    // In place of steps by hand: where they begin in the pace, and the bonus that they reach in equal parts.
    ResearchPaceSO* pace = nullptr;
    int firstStep = 0;
    float lastBonus = 0;

    int levelInTree = 1;                          // its row
    float column = 0;                             // -1 at the left, 1 at the right
    std::vector<ResearchSO*> dependentResearchs;  // all at their last level open this one

    // With the bonus that this step reaches; before the first, with 0.
    std::string DescriptionResearch(int step) const;

    void Fields(FieldList& fields) override;
    void Complete() override;
    void Check(const ContentComplaint& complain) const override;
};

class ResearchInstance : public Instance<ResearchSO> {
public:
    int levelResearch = 0;
    std::string dateTimeResearchGoal = "N";  // when the running step ends; "N" while none runs
    int adsViewed = 0;

    // The bonus of the reached level; 0 before the first.
    IdleNumber GetBonus() const;
    bool IsRunning() const { return dateTimeResearchGoal != "N"; }
    bool IsAtLastLevel() const { return levelResearch >= GetModel()->maxResearchLevel; }
    const ResearchStructInfo& GetNextStep() const;  // at the last level: the last
};

// A step is done, and counted in `levelResearch`.
Event<>& OnResearchCompleted();
// A step begins, goes on after a restart, or is looked at while it runs.
Event<>& OnResearchStarted();
