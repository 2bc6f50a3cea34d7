#pragma once

#include <optional>

#include "engine/objects/event.h"
#include "modes/grenade/parabolic_blast.h"
#include "modes/grenade/parabolic_content.h"

class Body;
class Sprite;

// One grenade: a soldier holds it, the player aims by pulling back, and it bursts on the first thing it hits.
// A zombie's shot works the same way, but is launched by the manager.
class DragAndShoot : public Component {
public:
    // A pull is measured at the zoom from before the pull, because the camera zooms out during it.
    static constexpr float screenUnitsOfAPull = 34;
    static constexpr float minPower = 4, maxDragDistance = 7;
    static constexpr float powerShot = 10;  // impulse for each unit of the pull

    DragAndShoot(ParabolicGrenadeSO& kind, IdleNumber dmgMult)
        : modelRef(kind), damage(kind.Damage * dmgMult) {}

    ParabolicGrenadeSO& modelRef;
    IdleNumber damage;
    bool mainShot = true;  // when it bursts, the wait for the next turn begins
    bool isDragging = false, shotStarted = false, endThrow = false;
    Vec2 dragVector;  // the direction and strength of the throw
    Event<> OnAimBegan, OnAimChanged, OnAimCancelled;
    Event<ParabolicGrenadeSO&> OnGrenadeShot;

    bool IsPulledFarEnough() const { return dragVector.Length() > minPower; }
    static int GetAngle(Vec2 vector);  // whole degrees, 0 to 360
    static int GetPower(Vec2 vector);  // percent

    // The path of a throw from where the grenade is now to the first thing that it would hit.
    struct Flight {
        std::vector<Vec2> points;
        Object* met = nullptr;
    };
    Flight Trace(Vec2 drag) const;

    void Launch(Vec2 impulse);

    void Wake() override;
    void Update() override;
    void Touched(Component& other) override;

private:
    bool IsStoppedBy(const Object& other) const;
    void FollowFinger(const struct Touch& touch);
    void ReleaseProjectile();
    Routine TTL();
    void DoHarm(Object& met);
    void DestroyGrenade();
    ParabolicBlast GetBlast() const { return {GetObject().GetWorldPosition().Flat(), modelRef.AOE, damage}; }

    Body* rb = nullptr;
    Sprite* grenadeSprite = nullptr;
    Vec2 dragStartPoint;  // on the screen
    int dragFinger = 0;
};
