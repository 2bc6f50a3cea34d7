#pragma once

#include "engine/interface/build.h"
#include "framework/serializable_data_asset.h"

class ViewContainer;

// What a beaten player may do better.
class DefeatTipSO : public SerializableDataAsset {
public:
    std::string icon, message;

    void Fields(FieldList& fields) override;
};

// After a defeat the screen goes black for a moment, and then, not after each one, some tips come.
class DefeatMessagesUI : public Component {
public:
    float secondsToReapearTipsPanel = 120;
    bool canReapearTipsPanel = true;

    void Wake() override;

    void SetLostMessages() { StartRoutine(LostMessagesCoroutine()); }
    void HideTipsPanel();

private:
    void BuildScene(Frame& panel);

    void SetFightDistant(bool isDistant);
    Routine LostMessagesCoroutine();
    Routine ShowTipsSequence();
    Routine AllowTipsLater();
    void FillTips();

    Object* defeatCanvas = nullptr;
    Object* blackCourtainCanvas = nullptr;
    Group* blackCourtainCanvasGroup = nullptr;
    ViewContainer* background = nullptr;  // darkens the game behind the tips
    Object* tipsPanel = nullptr;
    struct Line {
        Image* icon;
        Label* message;
    };
    std::vector<Line> lines;
};

class DefeatMessagesManager : public Component {
public:
    Ref<class DefeatMessagesUI> DefeatMessagesUI;

    void ShowDefeatMessages() { DefeatMessagesUI->SetLostMessages(); }
};

void BuildDefeatMessages();
