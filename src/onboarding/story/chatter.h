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

// A speech bubble that stays above the speaker's head, and closes when he dies.
class SpeechBubble : public Component {
public:
    void Open(BattleUnitController& speaker);  // the bubble is empty at first
    void Write(const std::string& line) { text->text = line; }
    // Writes a random line, but never the same one twice in a row.
    void WriteAnyOf(std::vector<std::string> lines);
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
    std::string lastDrawn;
    bool isOpen = false;
};

// The grandmother's speech bubble: a line about the gun when she takes it, others now and then after a kill.
class BubbleTextUnit : public SpeechBubble {
public:
    enum class Line { Any, AboutTheGun };

    // Only the line about the gun interrupts another line.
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

// Lets the soldier and the zombies call out something from time to time.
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

// For scenes with a battlefield. The soldier and the zombies are silent until `StartDialogues`.
DialoguesManager& BuildChatter();
