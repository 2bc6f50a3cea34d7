#include "engine/interface/scroll_fade.h"

#include <algorithm>

#include "engine/interface/build.h"

namespace {

// Even strips cost less to draw than a picture, and are too fine to be told apart.
constexpr float stripHeight = 2, fadeHeight = 48;

// The colour of the nearest panel around it. The pages of tabs have none of their own.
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
        area.position.y += above;  // like all in the view, it was pushed up
        color = FindGround(view);
        DrawEdge(painter, area, above, Edge::Upper);
        DrawEdge(painter, area, below, Edge::Lower);
    }

    enum class Edge { Upper, Lower };
    // No higher than what is hidden: the first and the last row come out clear.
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
