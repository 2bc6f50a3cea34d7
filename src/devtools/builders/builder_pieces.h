#pragma once

#include "engine/interface/build.h"

// The parts that the screens of both builders are made of.

// One of `count` equal columns of the parent.
Span Column(int index, int count, float gap = 8);

// A small raised button. Its name is its caption.
Button& AddChip(Parent parent, const std::string& name, const Place& place, Color color = theme::quiet);
// Shows whether this chip is the chosen one of its group.
void LightChip(Button& chip, bool isLit);

// A well between two arrow buttons, whose paths are `name`/Left and `name`/Right.
struct StepperParts {
    Button &left, &right;
    Frame& well;
};
StepperParts AddStepper(Parent parent, const std::string& name, const Place& place);
