#pragma once

#include "specialops/run/horde_human.h"

// A survivor who runs towards the base, gives up halfway and waits to be fetched. Then he stays in its yard.
class HumanController : public HordeHuman {
public:
    explicit HumanController(Vec2 targetPosition) : targetPosition(targetPosition) {}

private:
    Routine Come() override;
    Routine GoToBase() override;

    Vec2 targetPosition;
};
