#pragma once

// All that lies over grenade defense: the level, the choice of thrower and grenade, the arc, and the curtain.
void BuildParabolicHud();
