#pragma once

#include <string>
#include <vector>

#include "engine/objects/event.h"
#include "framework/instance.h"

class FunelUnitInstance;
class UnlockeableSlotSO;

// One guided lesson. Of two that are due, the earlier one in the content file comes first.
class FunelUnitSO : public ModelSO<FunelUnitInstance> {
public:
    std::string funelIndex, funelName;  // as analytics knows it

    // It is due when all of these hold, and whatever its script asks beside them.
    UnlockeableSlotSO* unlockRequisites = nullptr;
    FunelUnitSO* previousLesson = nullptr;
    std::vector<std::string> remoteSwitches;

    bool isContinuation = false;  // it goes on where the lesson before it left off: nothing is closed for it
    bool isOpening = false;       // nothing for a player who has fought in the campaign already
    bool isAboutDefeat = false;   // the only lesson beside which the tips of a defeat come

    void Fields(FieldList& fields) override;
};

class FunelUnitInstance : public Instance<FunelUnitSO> {
public:
    bool funelPassed = false;
};

// The player's record of this lesson; none without a player or a lesson.
FunelUnitInstance* FindLessonRecord(const FunelUnitSO* lesson);
bool HasPassed(const FunelUnitSO* lesson);

// Which lesson runs. The lesson runner sets it; all who would disturb a lesson read it. Not saved.
class LessonState : public Asset {
public:
    bool funnelState = false;  // a lesson runs
    FunelUnitSO* currentFunelModel = nullptr;
    Event<> OnFunelStart;
};
LessonState& GetLessonState();
inline bool IsLessonRunning() { return GetLessonState().funnelState; }
