#pragma once

// The player's portrait and name at the head of the main screen, which lead to the profile.
void BuildProfileHead();
