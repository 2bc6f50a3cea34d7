#include "engine/interface/box.h"

#include <algorithm>

namespace {

// A fitted length grows away from the edge that the span is attached to.
void Resolve(const Span& span, float parentLength, float fitted, float& position, float& length) {
    position = span.beginPart * parentLength + span.begin;
    length = span.endPart * parentLength + span.end - position;
    if (fitted <= 0) return;
    position += (length - fitted) * span.beginPart;
    length = fitted;
}

}  // namespace

void Box::SetPlace(const Place& newPlace) {
    place = newPlace;
    const Object* parent = GetObject().GetParent();
    if (const Box* box = parent ? parent->Get<Box>() : nullptr) parentSize = box->size;
    MoveInto(FindArea());
}

Rect Box::GetScreenArea() const {
    const Affine toScreen = GetObject().ToWorld();
    const Vec2 half = size * 0.5f, middle = toScreen * Vec2{};
    const Vec2 reach = {std::abs(toScreen.xx) * half.x + std::abs(toScreen.xy) * half.y,
                        std::abs(toScreen.yx) * half.x + std::abs(toScreen.yy) * half.y};
    return {middle - reach, reach * 2};
}

Rect Box::FindArea() const {
    Rect found;
    Resolve(place.across, parentSize.x, fitted.x, found.position.x, found.size.x);
    Resolve(place.down, parentSize.y, fitted.y, found.position.y, found.size.y);
    return found;
}

void Box::MoveInto(Rect newArea) {
    if (newArea == area && areaParentSize == parentSize) return;
    area = newArea;
    areaParentSize = parentSize;
    size = area.size;
    const Vec2 middle = area.Center() - parentSize * 0.5f;
    GetObject().position = {middle.x, middle.y, GetObject().position.z};
}

void Box::LayOut() {
    const Arrange* arrange = GetObject().Get<Arrange>();
    std::vector<Box*> arranged;
    for (Object* object : GetObject().GetChildren()) {
        Box* child = object->IsActiveItself() ? object->Get<Box>() : nullptr;
        if (!child) continue;
        if (arrange) arranged.push_back(child);
        child->parentSize = size;
        const auto settle = [&] {
            const Rect wanted = child->FindArea();
            child->MoveInto({wanted.position - scroll, wanted.size});
        };
        if (!arrange) settle();
        const Vec2 fittedBefore = child->fitted;
        if (child->shown) child->LayOut();
        if (!arrange && child->fitted != fittedBefore) settle();
    }
    if (arrange && arrange->IsEnabled()) arrange->LayOut(*this, arranged);
}

void Arrange::LayOut(Box& box, const std::vector<Box*>& children) const {
    const std::size_t perLine = columns > 0 ? columns : std::max<std::size_t>(children.size(), 1);
    const bool keepsAcross = columns == 1, keepsDown = columns == 0;

    std::vector<Rect> areas;
    Vec2 end = rim;
    for (std::size_t first = 0; first < children.size(); first += perLine) {
        const std::size_t behind = std::min(first + perLine, children.size());
        Vec2 corner = {rim.x, first == 0 ? rim.y : end.y + gap.y};
        for (std::size_t i = first; i < behind; ++i) {
            Rect area = children[i]->FindArea();
            if (!keepsAcross) area.position.x = corner.x;
            if (!keepsDown) area.position.y = corner.y;
            corner.x += area.size.x + gap.x;
            end = Greatest(end, area.End());
            areas.push_back(area);
        }
        const float free = box.size.x - rim.x - (corner.x - gap.x);
        if (keepsAcross || (fits && keepsDown) || free <= 0) continue;
        for (std::size_t i = first; i < behind; ++i) areas[i].position.x += free * align;
    }
    if (fits && keepsDown) box.fitted.x = box.size.x = end.x + rim.x;
    if (fits && !keepsDown) box.fitted.y = box.size.y = end.y + rim.y;
    for (std::size_t i = 0; i < children.size(); ++i) {
        children[i]->parentSize = box.size;
        children[i]->MoveInto(areas[i]);
    }
}
