#pragma once

#include "engine/drawing/painter.h"
#include "engine/interface/box.h"

// The top of a piece of the interface: as large as the screen, drawn over all canvases of a lower order. On
// an object below another canvas it lifts that object out of its surroundings. Switched off as a component,
// it hides its objects and leaves them running.
class Canvas : public Component {
public:
    explicit Canvas(int sortOrder = 0) : sortOrder(sortOrder) {}

    int sortOrder;

    void Wake() override;
    void Destroyed() override;
};

// Acts on its object and all below it.
class Group : public Component {
public:
    float alpha = 1;
    bool interactable = true;   // false: buttons are seen but do not react
    bool blocksTouches = true;  // false: touches go through to what lies behind
};

// Something that is drawn in its object's box; several on one object lie on each other in their order.
class Drawable : public Component {
public:
    Color color;
    bool receivesTouches = false;  // keeps touches from what lies behind

    virtual bool ReceivesTouchAt(Vec2 /*point*/) const { return receivesTouches; }
    // The painter's transform leads from the object's middle to the screen.
    virtual void Draw(Painter& painter, Rect area) = 0;
};

// The screen in units: at least 1080 wide and 1920 high, longer in the direction in which the device is. On a
// tablet all is a little smaller, and has more room.
Vec2 GetScreenSize();
void SetScreenSize(Vec2 units);
Vec2 FindScreenSize(Vec2 pixels);
bool IsTablet(Vec2 screen);  // a handheld as wide as a sheet of paper

// Puts the whole interface on the list, over what is there.
void DrawInterface(DrawList& list);

// One object of the interface as the player has it before him.
struct Shown {
    Object* object = nullptr;
    Box* box = nullptr;
    Affine toScreen;
    float passingZoom = 1;  // its share of the windows that open or close around it
    float alpha = 1;
    Rect clip;      // on the screen
    int order = 0;  // of its canvas
    bool interactable = true, blocksTouches = true;

    // Without its own zoom: a pressed button shrinks, and a finger at its edge is still on it.
    bool IsAt(Vec2 point) const {
        return clip.Contains(point) && box->zoom > 0 &&
               box->GetArea().Contains(toScreen.Inverse() * point * box->zoom);
    }
};

// All that is shown now, from back to front. Puts everything where it belongs first: nobody else looks.
std::vector<Shown> ListShown();
