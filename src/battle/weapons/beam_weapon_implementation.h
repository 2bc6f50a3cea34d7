#pragma once

#include "battle/weapons/continuous_weapon_implementation.h"
#include "engine/drawing/line_visual.h"

// A ray that stays on its target: one line, two or three.
class BeamWeaponImplementation : public ContinuousWeaponImplementation {
public:
    Ref<Object> beamStart, beamEnd;
    Ref<LineVisual> lineCenter, lineUpper, lineLower;  // children of the same object as both ends
    float bulge = 0.28f;            // world units between the middles of the outer lines and the center
    std::vector<Picture> textures;  // the lines show them in turn
    int animStep = 0;
    float fps = 30;
    float fpsCounter = 0;

    void Wake() override;
    void Update() override;
    void PhysicsStep() override;
    void Destroyed() override;

private:
    void Deal(const ContinuousImpact& impact, int shots) override;
    void ShowEffect() override;
    void HideEffect() override;

    Routine HitSoon(IdleNumber damage, bool isCritical);
    void LayLines();

    Ref<Object> muzzle;
};
