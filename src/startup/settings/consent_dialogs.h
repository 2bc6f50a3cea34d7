#pragma once

#include <string>

#include "engine/objects/routine.h"

// Shows the terms and then the choice about personal advertisements, and ends when both are answered.
// Whatever the answers are, the consent service stores them and the game goes on. `explanation` says what
// personal advertisements are.
Routine AskForConsent(std::string explanation);
// Removes the dialog that is waiting for an answer, if there is one. Stop the routine first.
void RemoveConsentDialog();
