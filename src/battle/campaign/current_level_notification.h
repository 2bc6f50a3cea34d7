#pragma once

#include "engine/interface/build.h"

// The text of the notice: difficulty, round and stage.
class CurrentLevelNotificationGUI : public Component {
public:
    void Wake() override;
    // Shows the player's current stage.
    void SetGUI();

private:
    Label* currentDifficultyText = nullptr;
    Label* currentLevelText = nullptr;
};

// Shows the player which stage begins: its name drifts over the fight and leaves on the left.
class CurrentLevelNotificationAction : public Component {
public:
    float timeToInOut = 0.35f;
    float timeToMove = 1.1f;

    void Wake() override;
    void Start() override;

    void StartLevelNotificationSequence();
    void ResetPosition();

private:
    Routine LevelNotificationSequence();

    CurrentLevelNotificationGUI* levelNotificationGUI = nullptr;
    Object* levelNotificationTransform = nullptr;
    Group* surface = nullptr;
};

void BuildLevelNotification();
