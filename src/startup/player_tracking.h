#pragma once

class PlayerTrackingDataInstance;
class PlayerProfilesInstanceListSO;

// Brings up to date what the makers want to know about the player. The play time since the last call moves
// into the record: call it once for each save text.
void SetTrackingValues(PlayerTrackingDataInstance& tracking, const PlayerProfilesInstanceListSO& profiles);
