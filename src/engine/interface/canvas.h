#pragma once

#include "engine/drawing/painter.h"
#include "engine/interface/box.h"

// The top of a part of the interface. It is as large as the screen and drawn over all canvases of a lower
// order. On an object inside another canvas, it gives that object an order of its own. If the component is
// disabled, its objects are hidden, but keep running.
class Canvas : public Component {
public:
    explicit Canvas(int sortOrder = 0) : sortOrder(sortOrder) {}

    int sortOrder;

    void Wake() override;
    void Destroyed() override;
};

// Affects its object and all below it.
class Group : public Component {
public:
    float alpha = 1;
    bool interactable = true;   // if false, buttons are visible but do not react
    bool blocksTouches = true;  // if false, touches go through to what is behind
};

// Something that is drawn in its object's box. If an object has several, later ones are drawn over earlier
// ones.
class Drawable : public Component {
public:
    Color color;
    bool receivesTouches = false;  // blocks touches on what is behind

    virtual bool ReceivesTouchAt(Vec2 /*point*/) const { return receivesTouches; }
    // For the painter, (0, 0) is the middle of the object.
    virtual void Draw(Painter& painter, Rect area) = 0;
};

// The size of the screen in units: at least 1080 wide and 1920 high, and more in the direction in which the
// device is longer. On a tablet, everything is a little smaller, so that there is more room.
Vec2 GetScreenSize();
void SetScreenSize(Vec2 units);
Vec2 FindScreenSize(Vec2 pixels);
bool IsTablet(Vec2 screen);  // a handheld with a broad screen

// Adds the whole interface to the list, over what is already in it.
void DrawInterface(DrawList& list);

// An object of the interface as it appears on the screen.
struct Shown {
    Object* object = nullptr;
    Box* box = nullptr;
    Affine toScreen;
    float passingZoom = 1;  // the part of its scale that is only temporary, as while a window opens
    float alpha = 1;
    Rect clip;      // on the screen
    int order = 0;  // of its canvas
    bool interactable = true, blocksTouches = true;

    // Ignores the object's own zoom: a pressed button shrinks, but a finger at its edge is still on it.
    bool IsAt(Vec2 point) const {
        return clip.Contains(point) && box->zoom > 0 &&
               box->GetArea().Contains(toScreen.Inverse() * point * box->zoom);
    }
};

// Moves everything to its place, then returns all that is shown now, from back to front.
std::vector<Shown> ListShown();
