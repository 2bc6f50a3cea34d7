#pragma once

#include "engine/interface/view_container.h"
#include "records/startup/game_scenes.h"

// Knows the current mode, and changes it: saves, covers the screen, unloads the scenes of the old mode and
// loads those of the new one. Outlives all scenes, because its routine has to.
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
    // Loads the scenes of the current mode that are still missing.
    void LoadGameMode();

private:
    void SaveCompleted() { IsSaveCompleted = true; }
    Routine UnloadLoadGameModeSequence(GameModeSO* newGameModeSO);
};

// Features call these to enter a mode and to come back. Further calls during a change are ignored.
void ChangeGameMode(GameModeSO* newTargetGameMode);
void ChangeGameModeToDefault();
bool IsInSideMode();
bool IsChangingGameMode();
// Also true while the picture fades away, when the new scene is already running.
bool IsLoadingPictureSeen();
// Leaves the mode for the comic. After that, the main mode opens.
void LoadComicFromSpecialOps(GameSceneSO* comicScene);
