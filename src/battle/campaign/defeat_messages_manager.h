#pragma once

#include "engine/objects/object.h"

class Group;

// After a defeat, the fight goes black for a moment. After some defeats, but at most ten times, the window
// "Defeat" then shows a few tips.
class DefeatMessagesUI : public Component {
public:
    float secondsToReapearTipsPanel = 120;
    bool canReapearTipsPanel = true;

    void Wake() override;

    void SetLostMessages();

private:
    Routine LostMessagesCoroutine();
    bool AreTipsWanted() const;
    Routine ShowTipsSequence();

    Group* blackCourtainCanvasGroup = nullptr;
    RoutineHandle blackness, tips;
};

class DefeatMessagesManager : public Component {
public:
    Ref<class DefeatMessagesUI> DefeatMessagesUI;

    void ShowDefeatMessages() { DefeatMessagesUI->SetLostMessages(); }
};

void BuildDefeatMessages();
