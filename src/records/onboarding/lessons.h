#pragma once

#include "engine/objects/event.h"
#include "framework/instance.h"

class FunelUnitInstance;

// One guided lesson.
class FunelUnitSO : public ModelSO<FunelUnitInstance> {
public:
    bool isAboutDefeat =
        false;  // the first-death lesson: the only one beside which the tips of a defeat come

    void Fields(FieldList& fields) override;
};

class FunelUnitInstance : public Instance<FunelUnitSO> {
public:
    bool funelPassed = false;
};

// Which lesson runs. The lesson runner sets it; all who would disturb a lesson read it. Not saved.
class LessonState : public Asset {
public:
    bool funnelState = false;  // a lesson runs
    FunelUnitSO* currentFunelModel = nullptr;
    Event<> OnFunelStart;
};
LessonState& GetLessonState();
inline bool IsLessonRunning() { return GetLessonState().funnelState; }
