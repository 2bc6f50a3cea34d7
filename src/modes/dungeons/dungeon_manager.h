#pragma once

#include "engine/objects/object.h"
#include "records/modes/dungeons.h"

// Takes the player from the main screen into the dungeons, and offers another try after a failed run.
class DungeonManager : public Component {
public:
    Event<> OnDungeonWatchAd;
    Event<> OnPanelUIRefresh;  // the limit for entries by video, or a lock, may have changed

    void Start() override;

    static int CountKeys(const DungeonSO& dungeon);
    static int CountAdEntries(const DungeonSO& dungeon);  // how many are left today
    static bool CanEnterDungeonWithKeys(const DungeonSO& dungeon) { return CountKeys(dungeon) > 0; }
    static bool CanEnterDungeonWithAds(const DungeonSO& dungeon) { return CountAdEntries(dungeon) > 0; }
    static bool CanEnterDungeon(const DungeonSO& dungeon) {
        return CanEnterDungeonWithKeys(dungeon) || CanEnterDungeonWithAds(dungeon);
    }

    // Opens the dungeon's window, or offers keys if the player cannot enter.
    static void ShowPopupGUI(const DungeonSO& dungeon);
    // Enters with a key or, if the player has none, for a video. The key stays in the wallet until the run
    // has earned something.
    void EnterDungeon(const DungeonSO& dungeon);

    // For lessons: these keep the dungeons' windows off the screen.
    static void PreventShowDungeonPopups();
    static void ClosePopups();

private:
    void UpdateAllowance();
    Routine WatchLocksAndKeys();
    void CheckForFailedDungeon();
    void EnterAdDungeon(const DungeonSO& dungeon);
};

// Builds the manager, and the component that reports a finished run when the player returns.
void BuildDungeons();
