#pragma once

#include <map>

#include "engine/interface/canvas.h"
#include "engine/interface/touch.h"

// Shows a part of something larger: the first child of its object. A finger moves this content, even if it
// came down on a button inside. When the finger lifts, the content keeps moving and slows down. Beyond its
// end, it gives way a little and springs back.
class ScrollView : public Touchable {
public:
    bool vertical = true, horizontal = false;
    bool elastic = true;  // if false, the content can go beyond its ends and stays there

    Vec2 offset;  // how far the content is moved to the left and up; a tween may change it

    // 1 is the top (or the left), 0 the end.
    void SetNormalizedPosition(float position);
    // Scrolls just far enough to show the whole box.
    void BringIntoView(const Box& box);

    // Scrolls by this much, but never past either end.
    void ScrollBy(float way);

    void Update() override;
    void Disabled() override { speed = way = {}; }  // so that a page does not move when it is shown again
    void FingerDown(int finger, Vec2 point) override;
    void FingerDragged(int finger, Vec2 point) override;
    void FingerUp(int finger, Vec2 point) override;
    bool IsList() const override { return interactable; }
    bool CatchesFinger() override;
    bool TakesOver(Vec2 movement) override;

private:
    Vec2 FindLimit() const;
    void AdoptSpeed();

    std::map<int, Vec2> fingers;  // those that hold the content, with their places
    Vec2 way;                     // how far they have moved it in this frame
    Vec2 speed;                   // of the fingers, then of the content after they lift
    float wayLeft = 0;            // what is left of `ScrollBy`
};

// Call this when the mouse wheel is turned over this point. Notches above 0 lead down the list.
void SendWheel(Vec2 point, float notches);
