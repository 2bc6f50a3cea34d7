#pragma once

#include "engine/objects/object.h"

class PointingHand;
class StatisticSO;

// The hands that show a beginner what to do next while no lesson runs: the statistic that his mission asks
// for, the mission once it is done, UPGRADE ALL until he has used it, and the way through the closed gate.
class TutorialHelperManager : public Component {
public:
    void Wake() override;
    void Start() override { StartRoutine(CheckHelpersSequence()); }

private:
    Routine CheckHelpersSequence();
    void SetHelper();
    void HideHelpers();
    static void HideUpgradePanels(const StatisticSO* stat);  // all hands but that of this one, which shows

    PointingHand *questHelper = nullptr, *enhanceAllButtonHelper = nullptr;
};

void BuildTutorialHelpers();
