#include "engine/drawing/sprite.h"

namespace {
constexpr float drawingUnits = 100;  // per world unit
}

Sprite::Sprite(std::string_view pictureName, Vec2 size) : picture(FindPicture(pictureName)), size(size) {}

Vec2 Sprite::GetSize() const {
    const Vec2 drawing = picture.drawing.size;
    if (size.x > 0 && size.y > 0) return size;
    if (size.x > 0) return drawing * (size.x / drawing.x);
    if (size.y > 0) return drawing * (size.y / drawing.y);
    return drawing * (1 / drawingUnits);
}

void Sprite::Draw(Painter& painter) {
    if (picture.IsEmpty()) return;
    const Vec2 seen = GetSize();
    painter.transform = TurnedForPictures(painter.transform);
    painter.Draw(picture, {{-seen.x * anchor.x, -seen.y * anchor.y}, seen}, color);
}
