#pragma once

class ShopSectionInstance;

// The windows "Odds" and "Free summon" are opened by name, with the ID of a section as their subject.

// Shows the banner "Level up", which closes by itself.
void ShowSectionLevelUp(const ShopSectionInstance& section, int oldLevel);
