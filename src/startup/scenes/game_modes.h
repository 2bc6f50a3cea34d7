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
    bool isChanging = false;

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

// How features enter a mode and come back. While one change is under way another is not heard.
void ChangeGameMode(GameModeSO* newTargetGameMode);
void ChangeGameModeToDefault();
bool IsChangingGameMode();
// Also while it fades away, when the new scene already runs.
bool IsLoadingPictureSeen();
// Leaves the mode for the comic, behind which the main mode comes.
void LoadComicFromSpecialOps(GameSceneSO* comicScene);
