#pragma once

#include "engine/interface/canvas.h"

// Helps the player to aim. Shows the path of the last throw and, while he pulls, a band as long as the pull,
// the dotted arc of the throw, and the blast's radius where the arc hits something. Fills the screen.
class ParabolicAim : public Drawable {
public:
    void Draw(Painter& painter, Rect area) override;
};
