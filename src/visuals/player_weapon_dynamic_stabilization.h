#pragma once

#include <string>

#include "engine/figures/world_figure.h"

// Keeps a soldier's hands on his weapon, wherever it points: after every pose, hands and arms move to the
// weapon's grip points.
class PlayerWeaponDynamicStabilization : public Component {
public:
    std::string handBone = "handB", armIK = "armB_target";      // the hand that supports the weapon
    std::string handBone_R = "handF", armIK_R = "armF_target";  // the hand at the trigger
    Ref<WorldFigure> skeletonAnimation;
    Ref<Object> supportHandTransform, supportArmTransform;
    Ref<Object> supportHandTransform_R, supportArmTransform_R;

    // Sets where the supporting hand and its arm hold the weapon. Either can be null.
    void SetCurrentWeapon(Object* supportHand, Object* supportArm);
    // Starts following the grip points without changing the weapon.
    void EnableHandsMovement();

    void Start() override;

private:
    void MoveHands();

    Ref<WorldFigure> followed;
};
