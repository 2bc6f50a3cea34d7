#pragma once

#include <string>

#include "engine/interface/canvas.h"

// A layer of the ground. It changes how the mine looks, never what is found in it.
struct MineStratum {
    std::string rock;  // the drawing behind and beside the shaft
    Color earth;       // tints the soft tiles
};

// Returns the stratum at this depth. Below the last one, they start again from the first.
const MineStratum& GetStratum(int depth);

// The rock that the shaft is cut into.
class MineRock : public Drawable {
public:
    static constexpr float overhang = 30;  // above the first row, so that no edge shows when the mine shakes
    float topDepth = 0;                    // the depth of the first row, in metres

    void Draw(Painter& painter, Rect area) override;
};
