#include "engine/figures/interface_figure.h"

namespace {

// The height of the box in world units, and how far below its middle the figure's feet or neck are.
constexpr float bodyHeight = 2.9f;
constexpr float bodyBelow = 1.35f;
constexpr float headHeight = 1.45f;
constexpr float headBelow = 0.52f;

}  // namespace

void InterfaceFigure::Draw(Painter& painter, Rect area) {
    figure.ApplyPose();
    const bool showsHead = view == View::Head;
    const float scale = area.size.y / (showsHead ? headHeight : bodyHeight) * size;
    const float mirror = isMirrored ? -1.f : 1.f;
    Vec2 anchor;
    if (const int head = figure.GetModel().FindBone("head"); showsHead && head >= 0) {
        const Affine& neck = figure.GetBone(head);
        anchor = {neck.x0, neck.y0};
    }
    const Vec2 place = area.Center() + Vec2{0, (showsHead ? headBelow : bodyBelow) * scale};
    const Affine toBox = {
        scale * mirror, 0, 0, -scale, place.x - anchor.x * scale * mirror, place.y + anchor.y * scale};
    painter.transform = painter.transform * toBox;
    const Color tintAround = painter.tint;
    painter.tint = painter.tint * color;
    figure.Draw(painter);
    painter.tint = tintAround;
}
