#pragma once

// On the main screen: the red dot of the world boss's place in the camp, and prizes that are still owed.
void BuildWorldBossEntry();
