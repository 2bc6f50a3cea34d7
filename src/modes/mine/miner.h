#pragma once

#include "engine/interface/build.h"

class PlayerUIAvatar;

// The player's hero in the shaft, who jumps to wherever the pickaxe strikes. He is only decoration.
class Miner : public Component {
public:
    // Places are relative to the miner's parent.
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
