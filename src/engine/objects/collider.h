#pragma once

#include <cstdint>

#include "engine/objects/listed.h"
#include "engine/objects/object.h"

// One bit for each kind of thing. A mode names its own: `constexpr Layers walls = 1 << 1;`
using Layers = std::uint32_t;
constexpr Layers allLayers = ~Layers();

// A circle or a box around its object that others can touch. Nothing bounces off it. Only a seeking one looks
// for contacts, as a circle: the game has many targets and few bullets.
class Collider : public Component {
public:
    float radius = 0.5f;
    Vec2 size;  // with one it is a box, which turns and stretches with its object
    Layers layer = 1;
    bool seeks = false;
    Layers soughtLayers = allLayers;

    // A point inside is its own closest one.
    Vec2 ClosestPoint(Vec2 point) const;

    // Calls `Touched` on every component of both objects for each target that it has begun to overlap.
    void Seek();

private:
    std::vector<LifeHandle> touching;
    const Listed<Collider> listed{*this};
};

// The active colliders of these layers that reach into the circle, in the order of their creation. A negative
// radius finds none.
std::vector<Collider*> OverlapCircle(Vec2 center, float radius, Layers layers = allLayers);

// For the frame loop: lets all seekers seek.
void FindContacts();
