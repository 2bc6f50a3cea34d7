#pragma once

class AnimationConstraintSO;
class Object;

// What a figure needs to know about its fighting unit to aim.
class AimingUnit {
public:
    virtual ~AimingUnit() = default;

    // The object of the character's figure, or null while none is shown.
    virtual const Object* GetCharacterObject() const = 0;
    // The middle of the unit's target, or null if it has none.
    virtual const Object* GetTargetCenter() const = 0;
    // How far the character can bend; null keeps the previous limits.
    virtual const AnimationConstraintSO* GetAnimationConstraint() const = 0;
};
