#pragma once

#include "widgets/unlock_information_display.h"

// Components that start some of the outside services.

// Starts the service that knows which advertisement brought the player here. The loading sequence waits until
// the software that it needs is ready.
class AttributionStartupScript : public Component {
public:
    bool isDebug = false;
    bool getConversionData = true;

    bool IsReady() const { return isReady; }
    void Start() override;
    void Destroyed() override;

private:
    void StartServices();
    bool isReady = false;
    int listener = 0;
};

// Listens for messages that the maker sends to all players, and logs them. Also ends the game when the
// phone's back key is pressed.
class PushMessagingManager : public Component {
public:
    std::string topic = "TestTopic";

    void Start() override;
    void Update() override;
    void Destroyed() override;
    void ToggleTokenOnInit();

private:
    void InitializeMessaging();
    int listener = 0;
    SecondTap quitting;
};

class SocialSdkManager : public Component {
public:
    void Wake() override { ReportActivation(); }
    void Paused(bool paused) override {
        if (!paused) ReportActivation();
    }
    void SendCompletedTutorialEvent();

private:
    void ReportActivation();
};

class PerformanceTelemetryManager : public Component {
public:
    void Start() override { StartRoutine(StartTuner()); }

private:
    Routine StartTuner();
};

// Asks the phone for speed instead of battery life.
class HighPerformanceMode : public Component {
public:
    void Start() override;
};
