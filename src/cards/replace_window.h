#pragma once

class CardLoadout;

// The window "Replace": the loadout's waiting card wiggles below its slots until one is tapped, or nothing
// is.
void EnterSwitchMode(CardLoadout& loadout);
