#pragma once

#include <vector>

#include "engine/objects/object.h"

// Decides where each zombie halts in front of the soldier: near him but, if there is room, where no face is
// hidden, so that the player can count the zombies.
class Crowd {
public:
    // Returns how far from the soldier this zombie halts on its lane. It keeps this place until it leaves, or
    // until another call finds a free place that is nearer.
    float ClaimHalt(const Object& zombie, float nearest, float farthest);
    void Leave(const Object& zombie);

private:
    struct Claim {
        LifeHandle zombie;
        Vec2 place;  // distance and lane
    };
    float MeasureRoom(Vec2 place) const;

    std::vector<Claim> claims;
};
