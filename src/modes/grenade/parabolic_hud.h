#pragma once

// Builds the controls over grenade defense: the level, the choice of thrower and grenade, the aiming arc, and
// the curtain.
void BuildParabolicHud();
