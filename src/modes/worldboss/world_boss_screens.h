#pragma once

class WorldBossManager;

// The battlefield is visible in the gap between the party screen's head and its cards. The middle of this gap
// is this far from the top.
constexpr float partyGapMiddle = 530;

void BuildPartyScreen(WorldBossManager& manager);
void BuildFightScreen(WorldBossManager& manager);
