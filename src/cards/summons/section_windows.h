#pragma once

class ShopSectionInstance;

// The windows "Odds" and "Free summon" are opened by name, with the ID of a section as their subject.

// The banner "Level up", which leaves by itself.
void ShowSectionLevelUp(const ShopSectionInstance& section, int oldLevel);
