#include "engine/interface/highlight.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/drawing/pictures.h"
#include "engine/interface/theme.h"
#include "engine/objects/tween.h"

namespace {

constexpr float rim = 22;         // free space around the control, with room for a badge on its corner
constexpr float closingIn = 160;  // how far away the darkness is when it begins to close in
constexpr float fadeSeconds = 0.25f, glowSeconds = 0.9f;

// Keeps the ring complete around a control at the edge of the screen.
Rect KeepOnScreen(Rect area) {
    const Rect room = Rect{{0, 0}, GetScreenSize()}.Inset(rim + 2);
    const Vec2 from = Greatest(area.position, room.position), to = Least(area.End(), room.End());
    return {from, to - from};
}

}  // namespace

void Highlight::Show(Box& newControl, Gap gap) {
    control = newControl;
    free = gap == Gap::Touchable ? &newControl : nullptr;
    isBlocking = true;
    FadeTo(1);
}

void Highlight::Block(Box* newFree) {
    control = nullptr;
    free = newFree;
    isBlocking = true;
    FadeTo(0);
}

void Highlight::Dismiss() {
    Block();
    isBlocking = false;
}

void Highlight::FadeTo(float to) {
    tween::Kill(*this);
    tween::To(*this, &Highlight::strength, to, fadeSeconds);
}

// The free space around the control also blocks touches, because a neighbouring button may reach into it.
bool Highlight::ReceivesTouchAt(Vec2 point) const {
    return isBlocking && !(free && free->GetScreenArea().Contains(point));
}

void Highlight::Draw(Painter& painter, Rect) {
    if (strength <= 0) return;
    if (control) seen = KeepOnScreen(control->GetScreenArea());
    painter.transform = {};
    painter.alpha *= strength;

    const Vec2 screen = GetScreenSize();
    const Rect around = seen.Inset(-rim - (1 - strength) * closingIn);
    const Vec2 from = painter.Snap(around.position), to = painter.Snap(around.End());
    const Rect hole = {from, to - from};
    painter.Fill({{0, 0}, {screen.x, from.y}}, color);
    painter.Fill({{0, to.y}, {screen.x, screen.y - to.y}}, color);
    painter.Fill({{0, from.y}, {from.x, hole.size.y}}, color);
    painter.Fill({{to.x, from.y}, {screen.x - to.x, hole.size.y}}, color);
    painter.DrawFrame(FindPicture("frames/hole"), hole, color, theme::frameCorner);

    const Picture& ring = FindPicture(frames::ring);
    const auto glow = static_cast<float>(std::fmod(Now().gameTime / glowSeconds, 1));
    painter.DrawFrame(ring, hole.Inset(-glow * 22), theme::number.WithAlpha((1 - glow) * 0.6f),
                      theme::frameCorner, 1 + glow * 0.6f);
    painter.DrawFrame(ring, hole.Inset(-2), theme::number, theme::frameCorner, 1.1f);
}
