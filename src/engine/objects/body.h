#pragma once

#include "engine/objects/object.h"

// Moves its object along a true parabola, whatever the frame rate. Even if the object is fast, a seeking
// `Collider` on it touches what is on the way, and `Touched` is called while the object is at that point.
class Body : public Component {
public:
    static constexpr float gravity = 9.81f;  // world units per second squared, downwards

    Vec2 velocity;
    float mass = 1;
    float gravityScale = 1;
    bool isKinematic = false;  // if true, the object does not fly: other code moves it

    void AddImpulse(Vec2 impulse) { velocity = velocity + impulse * (1 / mass); }
    // Returns how far from here the object would be after this time if it got this impulse now.
    Vec2 PredictFlight(Vec2 impulse, float seconds) const;

    void Update() override;

private:
    void Fly(float seconds);
};
