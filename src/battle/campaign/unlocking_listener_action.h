#pragma once

// Marks the locks and opens the statistics whose conditions have come true, as the player gets on.
void BuildUnlockingListener();
