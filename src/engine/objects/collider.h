#pragma once

#include "engine/objects/listed.h"
#include "engine/objects/object.h"

// A circle that others can touch. Only a seeking one looks for contacts: the game has many targets and few
// bullets.
class Collider : public Component {
public:
    float radius = 0.5f;
    bool seeks = false;

private:
    friend void FindContacts();
    std::vector<LifeHandle> touching;
    const Listed<Collider> listed{*this};
};

// Calls `Touched` on every component of both objects when two colliders begin to overlap.
void FindContacts();
