#pragma once

#include <cstdint>

#include "engine/objects/listed.h"
#include "engine/objects/object.h"

// One bit for each kind of thing. A game mode can define its own: `constexpr Layers walls = 1 << 1;`
using Layers = std::uint32_t;
constexpr Layers allLayers = ~Layers();

// A circle or box around its object that other colliders can touch; nothing bounces off it. Only colliders
// with `seeks` look for contacts, and they do so as circles: the game has many targets and few bullets.
class Collider : public Component {
public:
    float radius = 0.5f;
    Vec2 size;  // if set, this is a box, which turns and stretches with its object
    Layers layer = 1;
    bool seeks = false;
    Layers soughtLayers = allLayers;

    // Returns the point itself if it is inside.
    Vec2 ClosestPoint(Vec2 point) const;

    // Calls `Touched` on every component of both objects for each target that it has begun to overlap.
    void Seek();

private:
    std::vector<LifeHandle> touching;
    const Listed<Collider> listed{*this};
};

// Returns the active colliders of these layers that reach into the circle, in the order of their creation.
// With a negative radius, there are none.
std::vector<Collider*> OverlapCircle(Vec2 center, float radius, Layers layers = allLayers);

// For the frame loop: calls `Seek` on all active colliders that seek.
void FindContacts();
