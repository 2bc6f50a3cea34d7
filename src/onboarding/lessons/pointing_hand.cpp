#include "onboarding/lessons/pointing_hand.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/drawing/pictures.h"

namespace {

constexpr float handSize = 190, rippleSize = 230;
constexpr Vec2 fingertip = {0.28f, 0.14f};  // as fractions of the picture's size
constexpr Vec2 lift = {16, 30};             // how far the hand moves away between two taps
constexpr float beatSeconds = 0.9f, fadeSeconds = 0.15f;

}  // namespace

PointingHand& AddFreeHand(Parent parent, std::string name) {
    return AddBox(parent, Fill(), std::move(name)).GetObject().Add<PointingHand>();
}

void PointingHand::PointAt(Object* control) { target = control ? control->Get<Box>() : nullptr; }

void PointingHand::Update() {
    if (target) tip = target->GetScreenArea().Center();
    const float step = Now().frameSeconds / fadeSeconds;
    presence = std::clamp(presence + (target ? step : -step), 0.0f, 1.0f);
    beat = presence > 0 ? std::fmod(beat + Now().frameSeconds / beatSeconds, 1.0f) : 0.5f;
}

// The hand comes from the lower right, or from the other side if the screen has no room there.
void PointingHand::Draw(Painter& painter, Rect) {
    if (presence <= 0) return;
    const Vec2 room = GetScreenSize() - tip;
    const Vec2 side = {room.x < handSize * 0.85f ? -1.0f : 1.0f,
                       comesFromAbove || room.y < handSize ? -1.0f : 1.0f};
    painter.transform = Affine::From(tip, 0, side);
    painter.alpha *= presence;

    const Vec2 ripple = Vec2{rippleSize, rippleSize} * (0.25f + 0.75f * std::sqrt(beat));
    painter.Draw(FindPicture("lessons/ripple"), {ripple * -0.5f, ripple}, theme::text.WithAlpha(1 - beat));

    // The hand stays a little off the centre, so that the control's text can be read.
    const float away = std::sin(beat * pi) + (1 - presence) * 3;
    const float size = handSize * (1 + 0.06f * away);
    painter.Draw(FindPicture("icons/hand"), {Vec2{10, 22} + lift * away - fingertip * size, {size, size}});
}
