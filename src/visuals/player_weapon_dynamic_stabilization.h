#pragma once

#include <string>

#include "engine/figures/world_figure.h"

// Keeps a soldier's hands on the weapon he holds, wherever it points: after every pose the hands and arms
// move to the weapon's grip points.
class PlayerWeaponDynamicStabilization : public Component {
public:
    std::string handBone = "handB", armIK = "armB_target";      // the hand in front, which supports
    std::string handBone_R = "handF", armIK_R = "armF_target";  // the hand at the trigger
    Ref<WorldFigure> skeletonAnimation;
    Ref<Object> supportHandTransform, supportArmTransform;
    Ref<Object> supportHandTransform_R, supportArmTransform_R;

    // Takes the grip points of a weapon; any of them may be none.
    void SetCurrentWeapon(Object* supportHand, Object* supportArm);
    // Starts following without another weapon.
    void EnableHandsMovement();

    void Start() override;

private:
    void MoveHands();

    Ref<WorldFigure> followed;
};
