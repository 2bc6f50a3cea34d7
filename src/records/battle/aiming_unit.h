#pragma once

class AnimationConstraintSO;
class Object;

// What a fighting unit tells about itself so that its figure can aim.
class AimingUnit {
public:
    virtual ~AimingUnit() = default;

    // The object that stands for the character now; none while nobody is shown.
    virtual const Object* GetCharacterObject() const = 0;
    // The middle of its target, or none.
    virtual const Object* GetTargetCenter() const = 0;
    // How far the character can bend; none keeps the limits it had.
    virtual const AnimationConstraintSO* GetAnimationConstraint() const = 0;
};
