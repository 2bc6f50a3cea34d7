#pragma once

#include "engine/objects/object.h"

class PointingHand;
class StatisticSO;

// Hands that show a beginner what to press next while no lesson runs: the statistic that his mission asks
// for, a completed mission, UPGRADE ALL until he has used it, and the way to open the closed gate.
class TutorialHelperManager : public Component {
public:
    void Wake() override;
    void Start() override { StartRoutine(CheckHelpersSequence()); }

private:
    Routine CheckHelpersSequence();
    void SetHelper();
    void HideHelpers();
    // Hides the hands of all statistics except this one, whose hand it shows.
    static void HideUpgradePanels(const StatisticSO* stat);

    PointingHand *questHelper = nullptr, *enhanceAllButtonHelper = nullptr;
};

void BuildTutorialHelpers();
