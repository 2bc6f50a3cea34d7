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
    IdleNumber multiplierBonus;  // the total bonus once the step is done
    int minutesTimeResearch = 0;

    void Fields(FieldList& fields);
};

// The few numbers from which all steps of the tree are calculated. Each step costs more and takes longer than
// the previous one, by a fixed factor, but none takes longer than `mostMinutes`.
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
    int maxResearchLevel = 0;  // the number of steps, unless the file sets it
    std::string spriteResearch;
    std::string descriptionResearch;  // {0} is the bonus
    StatisticSO* statisticModel = nullptr;

    // Used instead of a list of steps: the pace, the step of that pace at which this research begins, and the
    // final bonus, to which each step adds the same amount.
    ResearchPaceSO* pace = nullptr;
    int firstStep = 0;
    float lastBonus = 0;

    int levelInTree = 1;                          // its row
    float column = 0;                             // -1 at the left, 1 at the right
    std::vector<ResearchSO*> dependentResearchs;  // once all are at their last level, this one opens

    // Describes the bonus that this step reaches, or a bonus of 0 if `step` is negative.
    std::string DescriptionResearch(int step) const;

    void Fields(FieldList& fields) override;
    void Complete() override;
    void Check(const ContentComplaint& complain) const override;
};

class ResearchInstance : public Instance<ResearchSO> {
public:
    int levelResearch = 0;
    std::string dateTimeResearchGoal = "N";  // when the current step ends; "N" if none is running
    int adsViewed = 0;

    // The bonus at the current level; 0 before the first.
    IdleNumber GetBonus() const;
    bool IsRunning() const { return dateTimeResearchGoal != "N"; }
    bool IsAtLastLevel() const { return levelResearch >= GetModel()->maxResearchLevel; }
    const ResearchStructInfo& GetNextStep() const;  // the last step if there is no next one
};

// Raised when a step is done and counted in `levelResearch`.
Event<>& OnResearchCompleted();
// Raised when a step begins, and when the main game or the research window opens while it runs.
Event<>& OnResearchStarted();
