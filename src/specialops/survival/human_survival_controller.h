#pragma once

#include "specialops/run/horde_human.h"

// A survivor who runs to the soldier, but sometimes stands frozen with fear for a while.
class HumanSurvivalController : public HordeHuman {
    Routine Come() override;
    Routine GoToBase() override;
};
