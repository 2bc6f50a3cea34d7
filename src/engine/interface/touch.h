#pragma once

#include <vector>

#include "engine/geometry.h"
#include "engine/objects/event.h"
#include "engine/objects/object.h"

// `Lost`: the system took the finger away. It only lets go, and nobody knows where.
enum class TouchPhase { Down, Moved, Still, Up, Lost };

// A finger on the screen, or the mouse with its button held.
struct Touch {
    int finger = 0;
    Vec2 position;  // screen units
    TouchPhase phase = TouchPhase::Down;
    bool onInterface = false;  // it came down on the interface: the world leaves it alone

    bool HasEnded() const { return phase == TouchPhase::Up || phase == TouchPhase::Lost; }
};

// What a finger does, told by the window or a play script. It is heard in the next frame; down and up of one
// finger never fall into the same frame.
void SendTouch(int finger, TouchPhase phase, Vec2 position);
// A whole tap, over the next two frames.
void SendTap(Vec2 position);

// This frame's touches, the one that came down first in front.
const std::vector<Touch>& GetTouches();

// Something a finger acts on. The frontmost one where the finger comes down keeps it until it lifts, wherever
// that is, or until a scrolling parent takes the finger over. It lets go at once when it is covered, closes,
// leaves the screen or no longer reacts. `FingerUp` tells of each end. Points are in screen units.
class Touchable : public Component {
public:
    bool interactable = true;  // false: is seen and touched, but does not react

    virtual bool ReceivesTouches() const { return true; }
    virtual void FingerDown(int /*finger*/, Vec2 /*point*/) {}
    virtual void FingerDragged(int /*finger*/, Vec2 /*point*/) {}
    virtual void FingerUp(int /*finger*/, Vec2 /*point*/) {}
    virtual void Tapped() {}  // came up where it went down; follows FingerUp
    // A held finger comes to lie on it, or leaves it: behind `FingerUp` when it lifts, and before it when it
    // is let go.
    virtual void FingerEntered() {}
    virtual void FingerLeft() {}
    // Whether it keeps a finger to itself that comes down on what lies inside it.
    virtual bool CatchesFinger() { return false; }
    // Whether it takes the finger over from what lies inside it, once that has moved so far.
    virtual bool TakesOver(Vec2 /*movement*/) { return false; }
};

// All objects of the interface that take touches at this point, the frontmost first.
std::vector<Object*> FindObjectsAt(Vec2 point);

// For the frame loop.
void HandleTouches();
