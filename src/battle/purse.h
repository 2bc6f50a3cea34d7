#pragma once

// Gold, gems and the bag below the fight: where coins and rewards fly to.
void BuildPurse();
