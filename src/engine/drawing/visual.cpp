#include "engine/drawing/visual.h"

#include <algorithm>
#include <tuple>

#include "engine/drawing/camera.h"

Affine TurnedForPictures(const Affine& transform) { return transform * Affine{1, 0, 0, -1, 0, 0}; }

Event<>& BeforeDrawing() {
    static auto& event = *new Event<>;
    return event;
}

void DrawWorld(DrawList& list) {
    const Camera* camera = Find<Camera>();
    if (!camera) return;
    BeforeDrawing().Raise();
    struct Seen {
        int order;
        float depth;
        std::size_t age;
        Visual* visual;

        auto Key() const { return std::tuple(order, depth, age); }
    };
    static std::vector<Seen> seen;  // static to reuse its memory
    seen.clear();
    for (Visual* visual : Listed<Visual>::All()) {
        if (!visual->IsAlive() || !visual->IsActive() || visual->isHeld) continue;
        seen.push_back({visual->order, -visual->GetObject().GetWorldPosition().y, seen.size(), visual});
    }
    std::ranges::sort(seen, {}, &Seen::Key);

    Painter painter(list);
    painter.PushClip(camera->viewport);
    const Affine toScreen = camera->WorldToScreen();
    for (const Seen& entry : seen) {
        painter.transform = toScreen * entry.visual->GetObject().ToWorld();
        painter.alpha = 1;
        painter.tint = {};
        entry.visual->Draw(painter);
    }
}
