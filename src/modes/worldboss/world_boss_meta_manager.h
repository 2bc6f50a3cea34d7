#pragma once

// Builds what the main screen needs: the red dot on the world boss's place in the camp, and the payment of
// prizes and tickets that are still owed.
void BuildWorldBossEntry();
