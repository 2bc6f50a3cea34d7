#pragma once

#include <string>
#include <vector>

#include "engine/content/asset.h"
#include "engine/interface/build.h"

class BattleUnitController;

class BubbleTextConfigSO : public Asset {
public:
    std::vector<std::string> textListToSpawn;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// A speech bubble that stays above the head of whoever speaks, and goes when he falls.
class SpeechBubble : public Component {
public:
    void Open(BattleUnitController& speaker);  // still empty
    void Write(const std::string& line) { text->text = line; }
    void Close();
    const std::string& GetLine() const { return text->text; }
    bool IsOpen() const { return isOpen; }

    void Wake() override;
    void Update() override;

private:
    Ref<BattleUnitController> speaker;
    Box* bubble = nullptr;
    Box* words = nullptr;
    Label* text = nullptr;
    bool isOpen = false;
};

// What the grandmother says: her first line when she takes the gun, any other now and then at a kill.
class BubbleTextUnit : public SpeechBubble {
public:
    enum class Line { Any, AboutTheGun };

    // Only the line about the gun cuts another short.
    void ShowBubbleText(Line line);
    void HideBubbleText();
    bool IsShowing() const { return speaking.IsRunning(); }

private:
    Routine Speak(Line line);

    RoutineHandle speaking;
};

class BubbleTextManager : public Component {
public:
    Ref<BubbleTextUnit> playerBubbleText;

    void CheckForBubbleSpawn(BubbleTextUnit::Line line);

    void Start() override;
};

// The soldier and the zombies each call out something from time to time.
class DialoguesManager : public Component {
public:
    Ref<SpeechBubble> playerCanvas, enemyCanvas;
    float minWaitTime = 30, maxWaitTime = 60, dialogueDuration = 2.2f;  // seconds

    void StartDialogues();
    void StopDialogues();
    void HidePlayerText() { playerCanvas->Close(); }
    void HideEnemyText() { enemyCanvas->Close(); }

private:
    Routine LetEnemiesTalk(float wait);
    Routine LetSoldierTalk(float wait);
    float DrawWait() const;
};

// For a scene with a battlefield. Nobody chatters before `StartDialogues`.
DialoguesManager& BuildChatter();
