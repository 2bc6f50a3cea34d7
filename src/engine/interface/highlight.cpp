#include "engine/interface/highlight.h"

#include "engine/interface/theme.h"
#include "engine/objects/tween.h"

namespace {

constexpr float rim = 10;  // free space around the control
constexpr float fadeSeconds = 0.2f;

}  // namespace

void Highlight::Show(Box& newControl) {
    control = newControl;
    tween::Kill(*this);
    tween::To(*this, &Highlight::strength, 1.0f, fadeSeconds);
}

void Highlight::Dismiss(std::function<void()> then) {
    tween::Kill(*this);
    tween::To(*this, &Highlight::strength, 0.0f, fadeSeconds).OnComplete([this, then = std::move(then)] {
        control = nullptr;
        if (then) then();
    });
}

Rect Highlight::FindGap() const { return control->GetScreenArea().Inset(-rim); }

bool Highlight::ReceivesTouchAt(Vec2 point) const { return control && !FindGap().Contains(point); }

void Highlight::Draw(Painter& painter, Rect) {
    if (!control) return;
    painter.transform = {};
    painter.alpha *= strength;
    const Vec2 screen = GetScreenSize();
    const Rect gap = FindGap();
    const Vec2 from = gap.position, to = gap.End();
    painter.Fill({{0, 0}, {screen.x, from.y}}, color);
    painter.Fill({{0, to.y}, {screen.x, screen.y - to.y}}, color);
    painter.Fill({{0, from.y}, {from.x, gap.size.y}}, color);
    painter.Fill({{to.x, from.y}, {screen.x - to.x, gap.size.y}}, color);
    if (color.a > 0) painter.DrawFrame(FindPicture(frames::ring), gap, theme::number, theme::frameCorner);
}
