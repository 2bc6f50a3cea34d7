#pragma once

// The player's portrait and name at the top of the main screen. The portrait opens the profile.
void BuildProfileHead();
