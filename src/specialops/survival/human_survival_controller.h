#pragma once

#include "specialops/run/horde_human.h"

// A survivor who runs to the soldier, unless fright roots him to the spot for a while.
class HumanSurvivalController : public HordeHuman {
    Routine Come() override;
    Routine GoToBase() override;
};
