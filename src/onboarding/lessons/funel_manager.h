#pragma once

#include <string>
#include <vector>

#include "engine/interface/highlight.h"

class FunelImplementation;
class FunelUIController;
class FunelUnitSO;
class PointingHand;

// Runs the lessons, one at a time: starts the first that is due, gives it control of the screen, and saves
// when it is over. The lessons themselves are scripts (funel_implementation.h).
class FunelManager : public Component {
public:
    FunelImplementation* currentFunel = nullptr;
    FunelUIController* dialogue = nullptr;
    std::string awaitedControl;             // path of the control that the player should press now
    int stepsTaken = 0;                     // steps that the player has completed in the running lesson
    static inline int lessonsCutShort = 0;  // since the game was started

    void Wake() override;
    void Start() override { StartRoutine(LateStart()); }
    void Update() override;
    void Destroyed() override;

    void CheckFunelsToShow();
    void SetFunelPassed(FunelUnitSO* funelModel);
    FunelImplementation* FindLesson(const FunelUnitSO* model) const;

    // Both stop the fight and block touches. `SetFunelMode` darkens everything but this part of the screen,
    // and points a hand at it if it may be touched. `HoldScreen` can leave one control free.
    void SetFunelMode(Object& objectHighlight, Highlight::Gap gap);
    void HoldScreen(Object* free = nullptr);
    void HoldScreenOnly();  // the fight goes on
    void HoldFightOnly();   // the player can use the screen
    void HideFunelMode();

    static void CloseAllPanels();

private:
    Routine LateStart();
    void SetFunelLogic();
    FunelImplementation* FindDueLesson() const;
    bool IsPlayerHere() const;
    void StartLesson(FunelImplementation& lesson);
    Routine OverrideAnimations();
    void StopOrResumeFight();

    std::vector<FunelImplementation*> FunelImplementations;  // by priority
    Highlight* highlight = nullptr;
    PointingHand* freeHelper = nullptr;
    bool isSetUp = false, holdsFight = false, hasStoppedFight = false;
    double touchedAt = 0;  // when the player last touched the screen, or this scene began
};

// Builds the manager with all lessons, the hands that help with missions, and the campaign's gate.
void BuildLessons();
// For developers: marks all lessons as passed, wherever the player is, and opens the campaign.
void SkipAllLessons();
