#pragma once

#include <string>
#include <vector>

#include "engine/objects/event.h"
#include "framework/instance.h"

class FunelUnitInstance;
class UnlockeableSlotSO;

// One guided lesson. If two are due, the earlier one in the content file comes first.
class FunelUnitSO : public ModelSO<FunelUnitInstance> {
public:
    std::string funelIndex, funelName;  // names in analytics

    // The lesson is due when all of these conditions are met, and those in its script as well.
    UnlockeableSlotSO* unlockRequisites = nullptr;
    FunelUnitSO* previousLesson = nullptr;
    std::vector<std::string> remoteSwitches;

    bool isContinuation = false;  // windows that are open when the lesson starts stay open
    bool isOpening = false;  // only for new players, not for those who have already fought in the campaign
    bool isAboutDefeat = false;  // the tips after a defeat are shown even during this lesson

    void Fields(FieldList& fields) override;
};

class FunelUnitInstance : public Instance<FunelUnitSO> {
public:
    bool funelPassed = false;
};

// The player's record of this lesson; null without a player or a lesson.
FunelUnitInstance* FindLessonRecord(const FunelUnitSO* lesson);
bool HasPassed(const FunelUnitSO* lesson);

// Which lesson is running. The lesson runner sets it, and code that could disturb a lesson checks it. Not
// saved.
class LessonState : public Asset {
public:
    bool funnelState = false;  // true while a lesson is running
    FunelUnitSO* currentFunelModel = nullptr;
    Event<> OnFunelStart;
};
LessonState& GetLessonState();
inline bool IsLessonRunning() { return GetLessonState().funnelState; }
