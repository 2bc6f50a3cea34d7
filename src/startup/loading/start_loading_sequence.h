#pragma once

#include "records/startup/game_scenes.h"

class CompanyLogosSequenceAction;

// Loads the managers that live for the whole run, waits until the player's state is loaded, and then opens
// the game.
class StartLoadingSequence : public Component {
public:
    CompanyLogosSequenceAction* companyLogos = nullptr;
    GameSceneSO* gameplayScene = nullptr;

    void LoadPersistentManagersLoader() { StartRoutine(LoadAdditivePersistentManagersLoader()); }

private:
    Routine LoadAdditivePersistentManagersLoader();
    Routine SequenceLoaoding();
    void LoadNextScene();
};
