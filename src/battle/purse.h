#pragma once

// Builds the row below the fight: the gold and gem counters, which rewards fly to, and the inventory button.
void BuildPurse();
