#pragma once

#include "engine/drawing/visual.h"
#include "engine/figures/figure.h"

// A figure in the world. Its object's position is between the feet, and the object's scale sizes and mirrors
// it. At a scale of 1, soldiers and ordinary zombies are about 2.6 units high. Soldiers look to the right,
// zombies to the left.
class WorldFigure : public Visual {
public:
    explicit WorldFigure(const FigureModel& model) : figure(model) {}
    explicit WorldFigure(std::string_view model) : figure(FindFigureModel(model)) {}

    Figure figure;

    void Draw(Painter& painter) override;

private:
    const Listed<WorldFigure> listed{*this};
};

// For the frame loop: advances all active figures. Only those that aim or have something attached take their
// new pose immediately; the others do so when they are drawn.
void StepFigures();

// Keeps its object on a bone of the figure above it, for example a weapon or a helmet.
class BoneFollower : public Component {
public:
    // With a slot, the figure draws the visuals of this object and of all objects below it at the slot's
    // place, between its own pieces.
    explicit BoneFollower(std::string bone, std::string slot = {})
        : boneName(std::move(bone)), slotName(std::move(slot)) {}

    void Wake() override;
    void Disabled() override { SetHeld({}); }

private:
    void TakePlace();
    void CollectHeld();
    void SetHeld(std::vector<Ref<Visual>> visuals);
    void DrawHeld(Painter& painter);

    std::string boneName, slotName;
    Ref<WorldFigure> host;
    std::vector<Ref<Visual>> held;  // back to front
    int bone = -1;
};
