#pragma once

#include "engine/interface/build.h"

// What the screens of both builders are put together from.

// One of `count` equal columns of the parent.
Span Column(int index, int count, float gap = 8);

// A small raised button. Its name is its caption.
Button& AddChip(Parent parent, const std::string& name, const Place& place, Color color = theme::quiet);
// Among chips of which one is chosen.
void LightChip(Button& chip, bool isLit);

// A well between two arrows, named "Left" and "Right" below its own name.
struct StepperParts {
    Button &left, &right;
    Frame& well;
};
StepperParts AddStepper(Parent parent, const std::string& name, const Place& place);
