#pragma once

#include "engine/interface/build.h"

class PlayerUIAvatar;

// The player's hero, down in the shaft: he leaps to wherever the pickaxe strikes. He only keeps the player
// company.
class Miner : public Component {
public:
    // Places are those of his parent's children.
    void StandAt(Vec2 place);
    void LeapTo(Vec2 place);
    void Swing(Vec2 from, Vec2 target);
    void Cheer();

    void Wake() override;
    void Enabled() override;

private:
    PlayerUIAvatar* hero = nullptr;
    Object* body = nullptr;
    Object* arm = nullptr;
};
