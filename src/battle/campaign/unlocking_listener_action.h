#pragma once

// Whenever the player wins a stage or is paid for a mission, opens the locks and statistics whose conditions
// he has met.
void BuildUnlockingListener();
