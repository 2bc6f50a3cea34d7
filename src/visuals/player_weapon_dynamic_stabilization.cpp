#include "visuals/player_weapon_dynamic_stabilization.h"

void PlayerWeaponDynamicStabilization::Start() {
    if (!skeletonAnimation) skeletonAnimation = GetObject().GetInChildren<WorldFigure>();
}

void PlayerWeaponDynamicStabilization::SetCurrentWeapon(Object* supportHand, Object* supportArm) {
    supportHandTransform = supportHand;
    supportArmTransform = supportArm;
    EnableHandsMovement();
}

void PlayerWeaponDynamicStabilization::EnableHandsMovement() {
    if (!skeletonAnimation) skeletonAnimation = GetObject().GetInChildren<WorldFigure>();
    if (!skeletonAnimation || followed == skeletonAnimation) return;
    if (followed) followed->figure.OnHands.RemoveAll(*this);
    followed = skeletonAnimation;
    followed->figure.OnHands.Add(*this, &PlayerWeaponDynamicStabilization::MoveHands);
}

void PlayerWeaponDynamicStabilization::MoveHands() {
    const std::pair<const Ref<Object>&, const std::string&> grips[] = {{supportHandTransform, handBone},
                                                                       {supportArmTransform, armIK},
                                                                       {supportHandTransform_R, handBone_R},
                                                                       {supportArmTransform_R, armIK_R}};
    Figure& figure = followed->figure;
    const Affine toFigure = followed->GetObject().ToWorld().Inverse();
    for (const auto& [grip, name] : grips) {
        const int bone = grip ? figure.GetModel().FindBone(name) : -1;
        if (bone < 0) continue;
        const int parent = figure.GetModel().bones[bone].parent;
        const Vec2 inFigure = toFigure * grip->GetWorldPosition().Flat();
        figure.SetBonePosition(bone, figure.GetBone(parent).Inverse() * inFigure);
    }
}
