#pragma once

// Opens the locks and statistics whose conditions the player has met, whenever he makes progress.
void BuildUnlockingListener();
