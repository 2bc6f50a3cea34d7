#pragma once

#include <vector>

#include "engine/geometry.h"
#include "engine/objects/event.h"
#include "engine/objects/object.h"

// `Lost` means that the system took the finger away. The touch ends without a tap, at an unknown place.
enum class TouchPhase { Down, Moved, Still, Up, Lost };

// A finger on the screen, or the mouse with its button held.
struct Touch {
    int finger = 0;
    Vec2 position;  // screen units
    TouchPhase phase = TouchPhase::Down;
    bool onInterface = false;  // the finger came down on the interface, so the world ignores it

    bool HasEnded() const { return phase == TouchPhase::Up || phase == TouchPhase::Lost; }
};

// The window and play scripts call this when a finger does something. It takes effect in the next frame. A
// finger never comes down and lifts in the same frame.
void SendTouch(int finger, TouchPhase phase, Vec2 position);
// Sends a whole tap, which takes the next two frames.
void SendTap(Vec2 position);

// This frame's touches, in the order in which they came down.
const std::vector<Touch>& GetTouches();

// Something that reacts to fingers. The frontmost one where a finger comes down holds that finger until it
// lifts, wherever that is, or until a scrolling parent takes the finger over. It lets go immediately if it is
// covered, closes, leaves the screen or no longer reacts. `FingerUp` is called in each of these cases. Points
// are in screen units.
class Touchable : public Component {
public:
    bool interactable = true;  // if false, it can be seen and touched, but does not react
    bool keepsFinger = false;  // if true, a list takes over its finger only after a longer way

    virtual bool ReceivesTouches() const { return true; }
    virtual void FingerDown(int /*finger*/, Vec2 /*point*/) {}
    virtual void FingerDragged(int /*finger*/, Vec2 /*point*/) {}
    virtual void FingerUp(int /*finger*/, Vec2 /*point*/) {}
    virtual void Tapped() {}  // the finger came down and lifted here; called after FingerUp
    // Called when a held finger comes onto it or leaves it. `FingerLeft` is called after `FingerUp` if the
    // finger lifts, but before it if the finger is taken away.
    virtual void FingerEntered(int /*finger*/) {}
    virtual void FingerLeft(int /*finger*/) {}
    virtual bool IsList() const { return false; }  // reacts to drags, not to taps
    // Whether it takes a finger that comes down on something inside it.
    virtual bool CatchesFinger() { return false; }
    // Whether it takes over a finger from something inside it, once the finger has moved this far.
    virtual bool TakesOver(Vec2 /*movement*/) { return false; }
};

// All objects of the interface that take touches at this point, the frontmost first.
std::vector<Object*> FindObjectsAt(Vec2 point);

// For the frame loop.
void HandleTouches();
