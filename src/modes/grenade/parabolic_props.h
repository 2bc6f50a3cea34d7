#pragma once

#include "modes/grenade/parabolic_blast.h"
#include "modes/grenade/parabolic_content.h"

// Something that a grenade can set off. Its object is placed at its middle, and it builds its own look.
class ParabolicProp : public Component {
public:
    virtual void DoCollisionEffect() = 0;

protected:
    void BuildBody(const char* tag, const char* picture, Vec2 size);
    Vec2 GetPlace() const { return GetObject().GetWorldPosition().Flat(); }

    class Sprite* sprite = nullptr;
};

class ParabolicBarrel : public ParabolicProp {
public:
    static constexpr Vec2 size = {2.8f, 4.1f};

    explicit ParabolicBarrel(float levelFactor)
        : damage(GetParabolicSettings().barrelDamage * Big(levelFactor)) {}

    IdleNumber damage;
    bool exploded = false;

    ParabolicBlast GetBlast() const { return {GetPlace(), GetParabolicSettings().barrelAOE, damage}; }
    void DoCollisionEffect() override;
    void ExplodeByFire();  // after a short fuse
    bool IsBurning() const { return fuse.IsRunning(); }

    void Wake() override { BuildBody("Barrel", "grenade/barrel", size); }

private:
    Routine Burn();
    RoutineHandle fuse;
};

class ParabolicBox : public ParabolicProp {
public:
    static constexpr Vec2 size = {3.4f, 3.4f};

    bool broken = false;

    void DoCollisionEffect() override;
    void Wake() override { BuildBody("Box", "grenade/box", size); }
};

// A weight on a chain.
class ParabolicAvalanche : public ParabolicProp {
public:
    static constexpr Vec2 size = {5, 4.4f};

    explicit ParabolicAvalanche(float goDown) : goDown(goDown) {}

    ParabolicBlast GetBlast() const;  // at the place where the weight will land
    void DoCollisionEffect() override;
    void Wake() override { BuildBody("Weight", "grenade/weight", size); }

private:
    void Land();

    float goDown;
    bool isFalling = false;
};

class ParabolicElectricityReceiver : public Component {
public:
    virtual void DoSignal() = 0;
};

class ParabolicElectricityPanel : public ParabolicProp {
public:
    static constexpr Vec2 size = {3.2f, 5.6f};

    std::vector<Ref<ParabolicElectricityReceiver>> ParabolicElectricityReceiversList;
    Ref<Object> eventTransformPositionCameraFollow;
    Vec2 wireEnd;  // a point on the ground, in world coordinates

    void DoCollisionEffect() override { StartRoutine(SendSignals()); }
    void Wake() override;

private:
    Routine SendSignals();
};

// A wheel with four decks that stay level while it turns.
class ParabolicSpinWheel : public ParabolicElectricityReceiver {
public:
    // Call this before `Wake`: zombies and props are placed on the arms before anything wakes.
    void Build(float radius);
    void DoSignal() override;

    std::vector<Object*> basesArms;  // each is at the middle of its deck's top

private:
    Object* wheelSpin = nullptr;
};
