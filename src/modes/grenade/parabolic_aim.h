#pragma once

#include "engine/interface/canvas.h"

// What helps to aim: the pale trace of the last throw, and while the player pulls, the band to his finger,
// the dotted arc, and the reach of the blast where the arc meets something. Fills the screen.
class ParabolicAim : public Drawable {
public:
    void Draw(Painter& painter, Rect area) override;
};
