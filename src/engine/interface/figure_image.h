#pragma once

#include "engine/figures/figure.h"
#include "engine/interface/canvas.h"

// A living figure on a screen: the hero on his stage, or only his head in a portrait. `color` tints it.
class FigureImage : public Drawable {
public:
    explicit FigureImage(std::string_view model) : figure(FindFigureModel(model)) {}

    Figure figure;
    float unit = 96;         // of the screen for each of the world: a soldier is 2.65 high there
    Vec2 feet = {0.5f, 1};   // where it stands, in parts of the box; may lie outside
    bool looksBack = false;  // mirrored
    bool stepsItself = true;

    void Update() override;
    void Draw(Painter& painter, Rect area) override;
};
