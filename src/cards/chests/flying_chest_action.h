#pragma once

#include "engine/interface/build.h"
#include "engine/objects/tween.h"

// The flight of the winged chest: in from the right, bobbing across, out at the left. It can be caught once.
class FlyingChestAction : public Component {
public:
    Event<> OnCaught;

    void MoveIn(const std::string& picture);
    void MoveOut();  // at once; nothing when it is leaving already, or gone
    bool ChestIsFlying() const { return button->GetObject().IsActiveItself(); }

    void Wake() override;

private:
    Button* button = nullptr;
    Image* chest = nullptr;
    Tween path;
    bool isLeaving = false;
};

// A chest of this width between two beating wings, in the middle of the parent. Answers the chest.
Image& AddWingedChest(Parent parent, float size);
