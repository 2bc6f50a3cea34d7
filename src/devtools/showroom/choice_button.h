#pragma once

#include "engine/interface/build.h"

// A button for a row below a stage. Its name is its caption.
inline Button& AddChoiceButton(Arrange& row, const std::string& name, Vec2 size,
                               Color color = theme::selected) {
    Button& button = AddButton(row, name, At(0, 0, size.x, size.y), color);
    AddCaption(button, name);
    return button;
}
