#pragma once

#include "records/player/resources.h"

// If the game itself breaks off a try, for example because it restarts after a long absence, the try is free.
// The device remembers what it cost, and the main screen gives that back once.
void OweForBrokenTry(const ResourceAmount& price);
void ReturnForBrokenTry(ResourceConfigurationSO* kind);
