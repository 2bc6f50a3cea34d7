#pragma once

#include <string>

#include "engine/objects/routine.h"

// Shows the terms, then the choice about personal advertisements, and ends when both are answered. Either
// answer leads on; the consent service keeps it. `explanation` says what personal advertisements are.
Routine AskForConsent(std::string explanation);
// Takes the dialog away that waits for an answer, if there is one. Stop the routine before.
void RemoveConsentDialog();
