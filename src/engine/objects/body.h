#pragma once

#include "engine/objects/object.h"

// Lets its object fly on a true parabola, whatever the frame rate. A seeking `Collider` on the same object
// touches all that lies on the way, however fast it goes, and is told so while the object stands there.
class Body : public Component {
public:
    static constexpr float gravity = 9.81f;  // world units a second squared, downwards

    Vec2 velocity;
    float mass = 1;
    float gravityScale = 1;
    bool isKinematic = false;  // held: it stays where others put it

    void AddImpulse(Vec2 impulse) { velocity = velocity + impulse * (1 / mass); }
    // How far from here it would be after so long, were it let go with this impulse now.
    Vec2 PredictFlight(Vec2 impulse, float seconds) const;

    void Update() override;

private:
    void Fly(float seconds);
};
