#pragma once

#include "engine/drawing/visual.h"
#include "engine/figures/figure.h"

// A figure that stands in the world. Its object's scale mirrors and sizes it: a soldier is 2.65 units high
// and looks to the right, a zombie 2.6 and to the left.
class WorldFigure : public Visual {
public:
    explicit WorldFigure(const FigureModel& model) : figure(model) {}
    explicit WorldFigure(std::string_view model) : figure(FindFigureModel(model)) {}

    Figure figure;
    // Off: the figure stands still until someone steps it.
    bool stepsItself = true;

    // Moves on by `seconds` and shows the new pose at once.
    void Step(float seconds);

    void Wake() override;
    void Draw(Painter& painter) override;
};

// Keeps its object on a bone of the figure above it: a weapon in the hands, a helmet on the head, a spark at
// the feet.
class BoneFollower : public Component {
public:
    // With a slot, the visuals below this object are drawn there, between the figure's own pieces.
    explicit BoneFollower(std::string bone, std::string slot = {})
        : boneName(std::move(bone)), slotName(std::move(slot)) {}

    void Wake() override;
    void Destroyed() override;

private:
    void TakePlace();
    void DrawGuests(Painter& painter);

    std::string boneName, slotName;
    Ref<WorldFigure> host;
    int bone = -1, slot = -1;
};

// For the frame loop: every active figure moves on.
void StepFigures(float seconds);
