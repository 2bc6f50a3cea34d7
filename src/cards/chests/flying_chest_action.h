#pragma once

#include "engine/interface/build.h"
#include "engine/objects/tween.h"

// Flies the winged chest in from the right, slowly across the screen, and out on the left. It can be caught
// once.
class FlyingChestAction : public Component {
public:
    Event<> OnCaught;

    void MoveIn(const std::string& picture);
    void MoveOut();  // immediately, unless the chest is already leaving or gone
    bool ChestIsFlying() const { return button->GetObject().IsActiveItself(); }

    void Wake() override;

private:
    Button* button = nullptr;
    Image* chest = nullptr;
    Tween path;
    bool isLeaving = false;
};

// Adds a chest of this width between two beating wings, in the middle of the parent. Returns the chest
// without the wings.
Image& AddWingedChest(Parent parent, float size);
