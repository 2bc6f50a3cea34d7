#pragma once

#include "engine/interface/label.h"
#include "engine/objects/object.h"
#include "startup/loading/start_loading_sequence.h"

// Brings the player's state into memory: replaces the managers of an earlier run, asks for consent, fetches
// the remote configuration, refuses to run an outdated app, and hands over to the one who loads saves.
class InitialCheckAction : public Component {
public:
    StartLoadingSequence* startLoadingSequence = nullptr;  // runs beside it
    Label* accountID = nullptr;

    void Wake() override;

    void InitialLoad() { Repeat(); }

private:
    // Starts over, managers included.
    void Repeat();
    Routine CheckVersion();
    static bool AcceptedScenes();

    // Starts over, but keeps the managers.
    void RepeatLoadData();
    Routine StartDataLoading();

    bool doesUserExist = false;
    bool requestSuccesful = false;
    RoutineHandle loadDataCoroutine;
};
