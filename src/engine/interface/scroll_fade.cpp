#include "engine/interface/scroll_fade.h"

#include <algorithm>

#include "engine/interface/build.h"

namespace {

// Plain strips are faster to draw than a picture, and too thin to be told apart.
constexpr float stripHeight = 2, fadeHeight = 48;

// Returns the colour of the nearest panel around the view. The pages of tabs have no panel of their own.
Color FindGround(const Object& view) {
    for (const Object* around = view.GetParent(); around; around = around->GetParent()) {
        const Image* image = around->Get<Image>();
        if (image && image->color.a == 255) return image->color;
    }
    return theme::panel;
}

class ScrollFade : public Drawable {
    void Draw(Painter& painter, Rect area) override {
        const Object& view = *GetObject().GetParent();
        const float above = view.Get<Box>()->scroll.y;
        const float below = view.GetChildren().front()->Get<Box>()->size.y - area.size.y - above;
        area.position.y += above;  // scrolling has moved the fade up, like everything in the view
        color = FindGround(view);
        DrawEdge(painter, area, above, Edge::Upper);
        DrawEdge(painter, area, below, Edge::Lower);
    }

    enum class Edge { Upper, Lower };
    // The fade is no higher than the hidden part, so the first and the last row are clear when they are
    // reached.
    void DrawEdge(Painter& painter, Rect area, float hidden, Edge edge) const {
        const float height = std::min(hidden, fadeHeight);
        for (float inside = 0; inside + stripHeight <= height; inside += stripHeight) {
            const float top = edge == Edge::Upper ? inside : area.size.y - inside - stripHeight;
            painter.Fill({area.position + Vec2{0, top}, {area.size.x, stripHeight}},
                         color.WithAlpha(1 - inside / height));
        }
    }
};

}  // namespace

void AddScrollFade(ScrollView& view) { AddBox(view, Fill(), "Fade").GetObject().Add<ScrollFade>(); }
