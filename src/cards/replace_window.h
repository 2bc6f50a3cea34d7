#pragma once

class CardLoadout;

// Opens the window "Replace". The card that waits for a slot wiggles below the slots until the player taps a
// slot or cancels.
void EnterSwitchMode(CardLoadout& loadout);
