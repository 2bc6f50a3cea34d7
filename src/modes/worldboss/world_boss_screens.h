#pragma once

class WorldBossManager;

// The field is seen between the head of the party screen and its cards: so far from the top lies the middle.
constexpr float partyGapMiddle = 530;

void BuildPartyScreen(WorldBossManager& manager);
void BuildFightScreen(WorldBossManager& manager);
