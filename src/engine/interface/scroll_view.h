#pragma once

#include <map>

#include "engine/interface/canvas.h"
#include "engine/interface/touch.h"

// A window onto something larger: the first child of its object. A finger moves it, also one that came down
// on a button in it; let go, it runs on and slows down, and stops at a touch. Beyond the end it gives way a
// little and springs back.
class ScrollView : public Touchable {
public:
    bool vertical = true, horizontal = false;
    bool elastic = true;  // false: goes beyond its ends and stays there

    Vec2 offset;  // how far it is pushed to the left and up; a tween may move it

    // 1 is the top (or the left), 0 the end; values beyond both push it further than a finger could.
    void SetNormalizedPosition(float position);
    // Just as far as needed to see all of it.
    void BringIntoView(const Box& box);

    // Glides so far towards its end, and never beyond either end.
    void ScrollBy(float way);

    void Update() override;
    void Disabled() override { speed = {}; }  // a page that comes back stands still
    void FingerDown(int finger, Vec2 point) override;
    void FingerDragged(int finger, Vec2 point) override;
    void FingerUp(int finger, Vec2 point) override;
    bool CatchesFinger() override;
    bool TakesOver(Vec2 movement) override;

private:
    Vec2 FindLimit() const;

    std::map<int, Vec2> fingers;  // where those are that hold it
    Vec2 way;                     // how far they have gone in this frame
    Vec2 speed;                   // of the fingers, and of what runs on
    float wayLeft = 0;            // of `ScrollBy`
};

// The mouse wheel was turned over this point; notches above 0 lead down the list.
void SendWheel(Vec2 point, float notches);
