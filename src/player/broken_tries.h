#pragma once

#include "records/player/resources.h"

// A try that the game itself breaks off costs nothing: it began anew, without a connection or after a long
// absence. The device remembers what the try took, and gives it back on the main screen, once.
void OweForBrokenTry(const ResourceAmount& price);
void ReturnForBrokenTry(ResourceConfigurationSO* kind);
