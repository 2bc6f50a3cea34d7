#pragma once

#include <vector>

#include "engine/objects/object.h"

// Who halts where before the soldier. Each takes the nearest place at which he hides nobody's face, and
// nobody his: a wave can be counted.
class Crowd {
public:
    // How far from the soldier this one halts, on the lane on which he walks. The place is his until he
    // leaves, or asks again and a nearer one has become free.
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
