#pragma once

#include "engine/interface/view_container.h"
#include "records/startup/game_scenes.h"

// Knows which way of playing runs, and changes it: saves, covers the screen, unloads the scenes of the old
// mode and loads those of the new one. Lives for the whole run, since its routine outlasts the scenes.
class GlobalGameModeManager : public Component {
public:
    Ref<ViewContainer> loadingScreen;
    GameModeSO* currentGameModeSO = nullptr;
    bool IsSaveCompleted = false;  // a save was completed since the last change of modes

    void Wake() override;
    void Start() override;

    void LoadGameMode(GameModeSO* newGameModeSO);
    void ReloadGameMode() { LoadGameMode(currentGameModeSO); }
    // Loads what is missing of the current mode.
    void LoadGameMode();

private:
    void SaveCompleted() { IsSaveCompleted = true; }
    Routine UnloadLoadGameModeSequence(GameModeSO* newGameModeSO);
};

// What features press to enter a mode and to come back.
class ChangeGameModeAction : public Component {
public:
    GameModeSO* defaultTargetGameMode = nullptr;  // the main battle when nothing else is told
    GameSceneSO* comicScene = nullptr;

    void ChangeGameMode(GameModeSO* newTargetGameMode);
    void ChangeGameModeToDefault();
    void LoadComicFromSpecialOps();
};
