#pragma once

#include <string>
#include <vector>

#include "engine/interface/highlight.h"

class FunelImplementation;
class FunelUIController;
class FunelUnitSO;
class PointingHand;

// Runs the lessons: starts the first that is due, one at a time, lends it the screen, and saves when it is
// over. The lessons themselves are scripts (funel_implementation.h).
class FunelManager : public Component {
public:
    FunelImplementation* currentFunel = nullptr;
    FunelUIController* dialogue = nullptr;
    std::string awaitedControl;             // the path of what the player is asked to press now
    int stepsTaken = 0;                     // taps and presses that the running lesson has had
    static inline int lessonsCutShort = 0;  // since the game was started

    void Wake() override;
    void Start() override { StartRoutine(LateStart()); }
    void Update() override;
    void Destroyed() override;

    void CheckFunelsToShow();
    void SetFunelPassed(FunelUnitSO* funelModel);
    FunelImplementation* FindLesson(const FunelUnitSO* model) const;

    // Both stop the fight and keep touches from the screen. The first darkens all but this part of it, and
    // where that may be touched, a hand says so. The second can leave one control free.
    void SetFunelMode(Object& objectHighlight, Highlight::Gap gap);
    void HoldScreen(Object* free = nullptr);
    void HoldScreenOnly();  // the fight goes on
    void HoldFightOnly();   // the screen is the player's
    void HideFunelMode();

    static void CloseAllPanels();

private:
    Routine LateStart();
    void SetFunelLogic();
    FunelImplementation* FindDueLesson() const;
    void StartLesson(FunelImplementation& lesson);
    Routine OverrideAnimations();

    std::vector<FunelImplementation*> FunelImplementations;  // by priority
    Highlight* highlight = nullptr;
    PointingHand* freeHelper = nullptr;
    bool isSetUp = false, holdsFight = false;
};

// The runner with all lessons, the hands that follow the missions, and the gate of the campaign.
void BuildLessons();
// For developers: the player has had them all, wherever he stands, and the campaign is open.
void SkipAllLessons();
