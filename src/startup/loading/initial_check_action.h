#pragma once

#include "engine/interface/label.h"
#include "engine/objects/object.h"
#include "startup/loading/start_loading_sequence.h"

// Loads the player's state: replaces the managers of an earlier run, asks for consent, fetches the remote
// configuration, refuses to run an outdated app, and then lets the PersistencyManager load the save.
class InitialCheckAction : public Component {
public:
    StartLoadingSequence* startLoadingSequence = nullptr;  // runs at the same time as the checks
    Label* accountID = nullptr;

    void Wake() override;

    void InitialLoad() { Repeat(); }

private:
    // Restarts the checks, with new managers.
    void Repeat();
    Routine CheckVersion();
    static bool AcceptedScenes();

    // Restarts the checks, but keeps the managers.
    void RepeatLoadData();
    Routine StartDataLoading();

    bool doesUserExist = false;
    bool requestSuccesful = false;
    RoutineHandle loadDataCoroutine;
};
