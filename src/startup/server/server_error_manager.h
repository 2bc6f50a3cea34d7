#pragma once

#include <string>

#include "engine/objects/event.h"
#include "engine/objects/object.h"

// Decides whether a failed request covers the game with a panel, and what the panel's button does. The panel
// (connection_panels.cpp) shows the texts from here.
class ServerErrorManager : public Component {
public:
    int timeoutCounter = 0;       // how often "408" came since the last "200"
    std::string errorCodeString;  // the last code that was not ignored
    bool graveError = false;      // if set, further errors are ignored while the panel is open
    float timeToForceLeave = 6;   // seconds from the maintenance message until the app closes

    std::string errorTitle, errorCodeText, buttonText = "Retry";

    void Start() override { StartRoutine(TryAgainWhileLoading()); }

    // `errorCode` is an HTTP status as a text, such as "503". "0" stands for a request without a reply.
    void SetError(const std::string& errorCode);
    // The message about maintenance cannot be hidden, because the app closes soon after it appears.
    void ShowGUI(bool show) { isShowing = show || errorCodeString == "503"; }
    bool IsShowing() const { return isShowing; }
    // Returns whether the game can do nothing but restart or close. What the player was doing is then over,
    // even if the player closes the app instead of pressing the button.
    bool IsStuck() const { return isShowing && errorCodeString != "408"; }
    Event<> OnStuck;
    // Call this when the panel's button is pressed. Depending on the error, it saves again, saves and
    // restarts the game, or closes the app.
    void ButtonPressed();

    void SetText408Error();
    void SetText500Error();
    void SetText503Error();
    Routine CloseApp();

private:
    void SetText(const std::string& title, const std::string& body);
    // Restarts a game that is stuck in the loading screen. The game also loads at midnight, when there may be
    // nobody to press the button.
    Routine TryAgainWhileLoading();
    static void RestartGame();

    bool isShowing = false;
};

// Calls `SetError` of the manager, if there is one.
void RaiseServerError(const std::string& errorCode);
// Returns whether the panel covers the game. Until it closes, saves reach only the device.
bool IsServerLost();
// Returns whether the game is restarting, or can do nothing but restart or close. A fight that this
// interrupts can no longer be won, because its price is given back to the player.
bool IsBeginningAnew();
