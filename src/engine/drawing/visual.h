#pragma once

#include "engine/drawing/painter.h"
#include "engine/objects/event.h"
#include "engine/objects/listed.h"
#include "engine/objects/object.h"

// Something that is seen in the world: a sprite, a figure, a line. Drawn from low to high order; among equals
// the one that stands lower on the screen is nearer. World units, y pointing up.
class Visual : public Component {
public:
    int order = 0;
    bool isHeld = false;  // a figure holds it, and draws it between its own pieces
    // The painter's transform leads from the object's space to the screen.
    virtual void Draw(Painter& painter) = 0;

private:
    const Listed<Visual> listed{*this};
};

// Raised before the world is drawn: what only the eye needs can wait for it.
Event<>& BeforeDrawing();

// Puts all that the first active camera sees on the list.
void DrawWorld(DrawList& list);

// In `Visual::Draw`: pictures have y pointing down, the world up. Turned so that a picture stands upright.
Affine TurnedForPictures(const Affine& transform);
