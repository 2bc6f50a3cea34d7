#include "cards/prize_window.h"

WindowParts PrizeWindow::MakePrizeWindow(const std::string& title, Vec2 size, float lower) {
    constexpr float raysReach = 760;
    rays = &AddBox(*this, {Middle(raysReach), Middle(raysReach, lower - size.y / 2)}, "Rays")
                .GetObject()
                .Add<SunRays>();

    const WindowParts parts = AddWindow(AddBox(*this, {Stretch(), Stretch(lower, -lower)}), title, size);
    parts.close.GetObject().SetActive(false);
    CloseOn(parts.close);
    panelView = &parts.view;
    darkness = Darkness::Strong;
    return parts;
}

void PrizeWindow::Opened() {
    panelView->InstantHide();
    panelView->Show();
}

Button& AddWatchButton(Parent parent, const Place& place) {
    Button& button = AddButton(parent, "Watch", place, theme::special);
    AddCaption(button, "<size=96><sprite=icons/video></size> Watch", {Stretch(18, 18), Stretch(10, 16)},
               theme::title);
    return AddGlint(button);
}

Button& AddOkButton(Parent parent, const Place& place) {
    Button& ok = AddButton(parent, "OK", place, theme::buy);
    AddCaption(ok, "OK", Fill(14), theme::title);
    return ok;
}
