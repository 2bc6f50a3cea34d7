#pragma once

#include "engine/clock.h"
#include "engine/figures/figure.h"
#include "engine/interface/canvas.h"

// A figure in a box of the interface: alive in menus, still on cards.
class InterfaceFigure : public Drawable {
public:
    explicit InterfaceFigure(std::string_view model) : figure(FindFigureModel(model)) {}

    Figure figure;
    // What fills the height of the box.
    enum class View { WholeBody, Head };
    View view = View::WholeBody;
    bool isMirrored = false;
    float size = 1;  // larger figures look out of their box

    void Update() override { figure.Advance(Now().frameSeconds); }
    void Draw(Painter& painter, Rect area) override;
};
