#pragma once

#include "engine/interface/build.h"

// The name of the place, as the notice shows it.
class CurrentLevelNotificationGUI : public Component {
public:
    void Wake() override;
    // Reads where the player stands.
    void SetGUI();

private:
    Label* currentDifficultyText = nullptr;
    Label* currentLevelText = nullptr;
};

// Tells the player where he has come to: the place's name drifts over the fight and leaves on the left.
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
