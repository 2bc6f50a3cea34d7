#pragma once

#include <string>

#include "engine/objects/event.h"
#include "engine/objects/object.h"

// Decides what the player hears of a failed request: nothing, "please retry", or that the game must start
// anew. The panel (connection_panels.cpp) shows what stands here.
class ServerErrorManager : public Component {
public:
    int timeoutCounter = 0;       // time-outs since the last "200"
    std::string errorCodeString;  // of the error taken in last
    bool graveError = false;      // its text is set: while the panel shows, nothing else is taken in
    float timeToForceLeave = 6;   // seconds from the maintenance text to the end of the app

    std::string errorTitle, errorCodeText, buttonText = "Retry";

    void Start() override { StartRoutine(TryAgainWhileLoading()); }

    // `errorCode` is the status of a reply as a text, "0" when there was none.
    void SetError(const std::string& errorCode);
    // The word that the servers are under maintenance stays: the game ends behind it.
    void ShowGUI(bool show) { isShowing = show || errorCodeString == "503"; }
    bool IsShowing() const { return isShowing; }
    // Only a new start leads on. What he is doing has ended, even if he closes the app in place of pressing.
    bool IsStuck() const { return isShowing && errorCodeString != "408"; }
    Event<> OnStuck;
    // The player's way on from the panel: to save again, to start anew, or out of the app.
    void ButtonPressed();

    void SetText408Error();
    void SetText500Error();
    void SetText503Error();
    Routine CloseApp();

private:
    void SetText(const std::string& title, const std::string& body);
    // At midnight the game also loads anew while nobody is there to press.
    Routine TryAgainWhileLoading();
    static void RestartGame();

    bool isShowing = false;
};

// `SetError` of the manager, if there is one.
void RaiseServerError(const std::string& errorCode);
// The panel covers the game. What goes on behind it is saved on the device only.
bool IsServerLost();
// Only a new start can follow. A try that is broken off by it is given back, and so it wins nothing any more.
bool IsBeginningAnew();
