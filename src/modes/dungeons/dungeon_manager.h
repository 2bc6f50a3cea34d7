#pragma once

#include "engine/objects/object.h"
#include "records/modes/dungeons.h"

// The way from the main screen into the dungeons, and back from a run that failed.
class DungeonManager : public Component {
public:
    Event<> OnDungeonWatchAd;
    Event<> OnPanelUIRefresh;  // keys, entries or locks are not what they were

    void Start() override;

    static int CountKeys(const DungeonSO& dungeon);
    static int CountAdEntries(const DungeonSO& dungeon);  // that are left today
    static bool CanEnterDungeonWithKeys(const DungeonSO& dungeon) { return CountKeys(dungeon) > 0; }
    static bool CanEnterDungeonWithAds(const DungeonSO& dungeon) { return CountAdEntries(dungeon) > 0; }
    static bool CanEnterDungeon(const DungeonSO& dungeon) {
        return CanEnterDungeonWithKeys(dungeon) || CanEnterDungeonWithAds(dungeon);
    }

    // The dungeon's window, or the offer of keys where there is no way in.
    static void ShowPopupGUI(const DungeonSO& dungeon);
    // With a key, or else for a video. The key stays in the wallet until the run has earned something.
    void EnterDungeon(const DungeonSO& dungeon);

    // For lessons, which want the screen to themselves.
    static void PreventShowDungeonPopups();
    static void ClosePopups();

private:
    void UpdateAllowance();
    Routine WatchLocksAndKeys();
    void CheckForFailedDungeon();
    void EnterAdDungeon(const DungeonSO& dungeon);
};

// The manager, and what welcomes the player back from a finished run.
void BuildDungeons();
