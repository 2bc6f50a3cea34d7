#pragma once

#include "engine/clock.h"
#include "engine/figures/figure.h"
#include "engine/interface/canvas.h"

// A figure in a box of the interface, such as the hero in a menu.
class InterfaceFigure : public Drawable {
public:
    explicit InterfaceFigure(std::string_view model) : figure(FindFigureModel(model)) {}

    Figure figure;
    // What fills the height of the box.
    enum class View { WholeBody, Head };
    View view = View::WholeBody;
    bool isMirrored = false;
    float size = 1;  // above 1, the figure reaches out of its box

    void Update() override { figure.Advance(Now().frameSeconds); }
    void Draw(Painter& painter, Rect area) override;
};
