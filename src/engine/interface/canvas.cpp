#include "engine/interface/canvas.h"

#include <algorithm>
#include <set>

#include "engine/interface/view_container.h"
#include "platform/device.h"

namespace {

Vec2 screenSize = {1080, 1920};

// In the order in which they woke: later ones are drawn over earlier ones with the same `sortOrder`.
std::vector<Canvas*>& Canvases() {
    static std::vector<Canvas*> canvases;
    return canvases;
}

bool IsTop(const Canvas& canvas) {
    const Object* parent = canvas.GetObject().GetParent();
    return !parent || !parent->GetInParents<Box>();
}

// `around` is how the parent is shown.
void AddShown(std::vector<Shown>& list, Object& object, Shown around) {
    if (!object.IsActiveItself()) return;
    Box* box = object.Get<Box>();
    if (!box || !box->shown) return;

    around.object = &object;
    around.box = box;
    around.toScreen =
        around.toScreen * Affine::From(object.position.Flat(), object.angle, object.scale * box->zoom);
    if (box->zoom != 1 && object.Get<ViewContainer>()) around.passingZoom *= box->zoom;
    if (box->isGrowing) around.passingZoom *= object.scale.x;
    around.alpha *= box->alpha;
    if (const Canvas* canvas = object.Get<Canvas>()) {
        if (!canvas->IsEnabled()) return;
        around.order = canvas->sortOrder;
    }
    if (const Group* group = object.Get<Group>(); group && group->IsEnabled()) {
        around.alpha *= group->alpha;
        around.interactable &= group->interactable;
        around.blocksTouches &= group->blocksTouches;
    }
    if (box->clips) {
        const Vec2 corner = around.toScreen * box->GetArea().position;
        const Vec2 opposite = around.toScreen * (box->size * 0.5f);
        around.clip = around.clip.Overlap({corner, opposite - corner});
        if (around.clip.size.x <= 0 || around.clip.size.y <= 0) return;
    }
    list.push_back(around);
    for (Object* child : object.GetChildren()) AddShown(list, *child, around);
}

// Objects on canvases of the same order keep their sequence. This is fast because there are few orders.
std::vector<Shown> SortByCanvas(const std::vector<Shown>& list) {
    std::set<int> orders;
    for (const Shown& shown : list) orders.insert(shown.order);
    std::vector<Shown> sorted;
    sorted.reserve(list.size());
    for (const int order : orders) {
        for (const Shown& shown : list) {
            if (shown.order == order) sorted.push_back(shown);
        }
    }
    return sorted;
}

void LayOutInterface() {
    for (Canvas* canvas : Canvases()) {
        Box* box =
            canvas->GetObject().IsActive() && IsTop(*canvas) ? canvas->GetObject().Get<Box>() : nullptr;
        if (!box) continue;
        box->size = screenSize;
        canvas->GetObject().position = {screenSize.x / 2, screenSize.y / 2};
        box->LayOut();
    }
}

}  // namespace

void Canvas::Wake() {
    Canvases().push_back(this);
    if (IsTop(*this)) LayOutInterface();
}

void Canvas::Destroyed() { std::erase(Canvases(), this); }

Vec2 GetScreenSize() { return screenSize; }

void SetScreenSize(Vec2 units) {
    screenSize = units;
    // Includes closed windows, which are laid out for this size when they open.
    for (const Canvas* canvas : Canvases()) {
        if (Box* box = IsTop(*canvas) ? canvas->GetObject().Get<Box>() : nullptr) box->size = units;
    }
    LayOutInterface();
}

bool IsTablet(Vec2 screen) { return TheDevice().isHandheld && screen.x / screen.y >= 0.62f; }

Vec2 FindScreenSize(Vec2 pixels) {
    constexpr float width = 1080, height = 1920, moreOnTablets = 200;
    const float unit = IsTablet(pixels) ? pixels.y / (height + moreOnTablets)
                                        : std::min(pixels.x / width, pixels.y / height);
    return {std::round(pixels.x / unit), std::round(pixels.y / unit)};
}

std::vector<Shown> ListShown() {
    LayOutInterface();
    static std::vector<Shown> list;  // static to reuse its memory
    list.clear();
    for (Canvas* canvas : Canvases()) {
        if (!canvas->GetObject().IsActive() || !IsTop(*canvas)) continue;
        Shown screen;
        screen.clip = {{0, 0}, screenSize};
        AddShown(list, canvas->GetObject(), screen);
    }
    return SortByCanvas(list);
}

void DrawInterface(DrawList& list) {
    Painter painter(list);
    const Rect whole = {{0, 0}, screenSize};
    Rect clip = whole;
    for (const Shown& shown : ListShown()) {
        if (shown.alpha <= 0) continue;
        if (shown.clip != clip) {
            painter.transform = {};
            if (clip != whole) painter.PopClip();
            clip = shown.clip;
            if (clip != whole) painter.PushClip(clip);
        }
        painter.transform = shown.toScreen;
        painter.passingZoom = shown.passingZoom;
        painter.alpha = shown.alpha;
        shown.object->VisitOwnComponents([&](Component& component) {
            auto* drawable = component.As<Drawable>();
            if (drawable && drawable->IsEnabled()) drawable->Draw(painter, shown.box->GetArea());
        });
    }
}
