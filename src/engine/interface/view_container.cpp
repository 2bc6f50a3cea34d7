#include "engine/interface/view_container.h"

#include <algorithm>

#include "engine/objects/tween.h"

namespace {

constexpr float smallSize = 0.7f;  // the size at which a panel begins to grow

}  // namespace

void ViewContainer::Wake() {
    if (Box* box = GetObject().Get<Box>()) box->shown = IsVisible();
}

void ViewContainer::Show() {
    if (!IsVisible()) Change(State::Showing, showSeconds);
}

void ViewContainer::Hide() {
    if (IsVisible()) Change(State::Hiding, hideSeconds);
}

void ViewContainer::InstantShow() {
    if (state != State::Visible) Change(State::Showing, 0);
}

void ViewContainer::InstantHide() {
    if (state != State::Hidden) Change(State::Hiding, 0);
}

void ViewContainer::Change(State to, float seconds) {
    Box* box = GetObject().Get<Box>();
    const bool shows = to == State::Showing;
    const float size = shows || style == Style::Fade ? 1 : smallSize;
    if (state == State::Hidden) {
        box->alpha = 0;
        box->zoom = style == Style::Fade ? 1 : smallSize;
    }
    state = to;
    box->shown = true;
    tween::Kill(*this);
    if (seconds <= 0) {
        box->alpha = shows ? 1 : 0;
        box->zoom = size;
        return Finish(shows ? State::Visible : State::Hidden);
    }
    tween::Count(*this, box->zoom, size, seconds, [box](float zoom) {
        box->zoom = zoom;
    }).SetEase(shows ? Ease::OutBack : Ease::InQuad);
    tween::Count(*this, box->alpha, shows ? 1 : 0, seconds, [box](float alpha) {
        box->alpha = alpha;
    }).OnComplete([this, shows] { Finish(shows ? State::Visible : State::Hidden); });
}

void ViewContainer::Finish(State end) {
    state = end;
    GetObject().Get<Box>()->shown = end == State::Visible;
    (end == State::Visible ? OnVisible : OnHidden).Raise();
}

std::vector<std::string> ListOpenScreens() {
    std::vector<std::string> names;
    for (const ViewContainer* view : FindAll<ViewContainer>()) {
        const Object* screen = &view->GetObject();
        while (screen->GetParent()) screen = screen->GetParent();
        if (view->IsVisible() && std::ranges::count(names, screen->name) == 0) names.push_back(screen->name);
    }
    return names;
}
