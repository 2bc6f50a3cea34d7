#pragma once

#include "engine/drawing/sprite.h"

enum class Facing { Left, Right };

// A spent cartridge case that jumps out of the gun, backwards, and stays on the ground for a moment.
class RangedBulletShellDrop : public Component {
public:
    Ref<Sprite> spriteBulletShell;
    float yDropAmount = -1;   // where it lands, in world units above the gun
    bool touchGround = true;  // false: it fades while it falls

    void Drop(Facing facing);
};
