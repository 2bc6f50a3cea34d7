#include "engine/interface/figure_image.h"

#include "engine/clock.h"

void FigureImage::Update() {
    if (!stepsItself) return;
    figure.Advance(Now().frameSeconds);
    figure.ApplyPose();
}

void FigureImage::Draw(Painter& painter, Rect area) {
    const Vec2 stand = area.position + Vec2{area.size.x * feet.x, area.size.y * feet.y};
    painter.transform = painter.transform * Affine::From(stand, 0, {looksBack ? -unit : unit, -unit});
    painter.tint = color;
    figure.Draw(painter);
    painter.tint = {};
}
