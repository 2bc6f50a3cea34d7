#pragma once

#include <string>

#include "engine/clock.h"
#include "engine/drawing/visual.h"

// A drawn effect: shows the pictures "name_1", "name_2" ... one after another.
class Flipbook : public Visual {
public:
    std::string name;
    int pictures = 3;
    float secondsEach = 0.03f;
    Vec2 size = {1, 1};  // of the whole drawing, in world units
    bool loops = false;
    bool fades = false;  // during the second half

    void Wake() override { shownAt = Now().gameTime; }
    void Draw(Painter& painter) override;

private:
    double shownAt = 0;
};
