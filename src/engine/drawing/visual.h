#pragma once

#include "engine/drawing/painter.h"
#include "engine/objects/event.h"
#include "engine/objects/listed.h"
#include "engine/objects/object.h"

// Something visible in the world: a sprite, a figure, a line. Visuals with a low `order` are drawn first; if
// it is equal, those lower on the screen are in front. Uses world units, with y pointing up.
class Visual : public Component {
public:
    int order = 0;
    bool isHeld = false;  // a figure holds it, and draws it between its own pieces
    // `painter.transform` converts from the object's space to the screen.
    virtual void Draw(Painter& painter) = 0;

private:
    const Listed<Visual> listed{*this};
};

// Raised before the world is drawn, for work that only matters if somebody looks.
Event<>& BeforeDrawing();

// Adds everything that the first active camera sees to the list.
void DrawWorld(DrawList& list);

// For `Visual::Draw`: flips the transform so that a picture is upright. In pictures, y points down; in the
// world, it points up.
Affine TurnedForPictures(const Affine& transform);
