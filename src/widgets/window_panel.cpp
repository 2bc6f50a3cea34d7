#include "widgets/window_panel.h"

namespace {

constexpr float shadowReach = 90, shadowDrop = 22;
constexpr float shadowRadius = 60;  // radius of the corners in the shadow's drawing
constexpr Color shadowColor = theme::curtain.WithAlpha(0.85f);
constexpr float inkWidth = 6;
constexpr float tailSize = 104, tailReach = 62, tailDrop = 20;

// Draws the shadow only around the panel: the part behind the panel would be the largest, and is never
// visible.
void DrawShadow(Painter& painter, Rect panel) {
    Rect shadow = panel.Inset(-shadowReach);
    shadow.position.y += shadowDrop;
    const Rect covered = panel.Inset(theme::frameCorner);
    const auto drawBetween = [&](Vec2 from, Vec2 to) {
        painter.PushClip({from, to - from});
        painter.DrawFrame(FindPicture("lights/shadow"), shadow, shadowColor, shadowRadius,
                          1.5f * shadowReach / shadowRadius);
        painter.PopClip();
    };
    const float top = covered.position.y, foot = covered.End().y;
    drawBetween(shadow.position, {shadow.End().x, top});
    drawBetween({shadow.position.x, top}, {covered.position.x, foot});
    drawBetween({covered.End().x, top}, {shadow.End().x, foot});
    drawBetween({shadow.position.x, foot}, shadow.End());
}

class WindowPanel : public Frame {
    void DrawWhole(Painter& painter, Rect area) const override {
        DrawShadow(painter, area);
        Frame::DrawWhole(painter, area);
        painter.DrawFrame(FindPicture(frames::ring), area.Inset(inkWidth), Mix(color, theme::softText, 0.3f),
                          theme::frameCorner, 0.93f);
    }
};

class Ribbon : public Frame {
    void DrawWhole(Painter& painter, Rect area) const override {
        const Color shaded = Mix(color, theme::back, 0.3f);
        const float top = area.End().y + tailDrop - tailSize;
        painter.Draw(FindPicture("frames/tail_left"),
                     {{area.position.x - tailReach, top}, {tailSize, tailSize}}, shaded);
        painter.Draw(FindPicture("frames/tail_right"),
                     {{area.End().x + tailReach - tailSize, top}, {tailSize, tailSize}}, shaded);
        Frame::DrawWhole(painter, area);
        DrawDisc(painter, {area.position + Vec2{16, 10}, {area.size.x - 32, 6}}, Color{}.WithAlpha(0.35f));
    }
};

template <class Kind>
Frame& AddFrameOfKind(Parent parent, const Place& place, const char* picture, Color color) {
    Frame& frame = AddBox(parent, place, picture).GetObject().Add<Kind>();
    frame.picture = picture;
    frame.color = color;
    frame.receivesTouches = true;
    return frame;
}

}  // namespace

Frame& AddWindowPanel(Parent parent, const Place& place) {
    return AddFrameOfKind<WindowPanel>(parent, place, frames::panel, theme::panel);
}

Frame& AddRibbon(Parent parent, const Place& place, Color color) {
    return AddFrameOfKind<Ribbon>(parent, place, "frames/ribbon", color);
}
