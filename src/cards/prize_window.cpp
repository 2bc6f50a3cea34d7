#include "cards/prize_window.h"

#include "ads/ads_manager.h"

namespace {

class WatchCaption : public Component {
public:
    void Wake() override {
        caption = &AddCaption(*this, "", {Stretch(18, 18), Stretch(10, 16)}, theme::title);
    }
    void Enabled() override {
        caption->text = HasNoAds() ? "Claim" : "<size=96><sprite=icons/video></size> Watch";
    }

private:
    Label* caption = nullptr;
};

}  // namespace

WindowParts PrizeWindow::MakePrizeWindow(const std::string& title, Vec2 size, float lower) {
    Box& stage = AddBox(*this, {Stretch(), Stretch(lower, -lower)});
    rays = &AddBox(stage, Fill(), "Rays").GetObject().Add<SunRays>();

    const WindowParts parts = AddWindow(stage, title, size);
    parts.close.GetObject().SetActive(false);
    CloseOn(parts.close);
    panelView = &parts.view;
    Resize(size);
    darkness = Darkness::Strong;
    return parts;
}

void PrizeWindow::Resize(Vec2 size) {
    constexpr float raysSize = 760;
    panelView->GetObject().Get<Box>()->SetPlace(Center(size.x, size.y));
    rays->GetObject().Get<Box>()->SetPlace({Middle(raysSize), Middle(raysSize, -size.y / 2)});
}

void PrizeWindow::Opened() {
    panelView->InstantHide();
    panelView->Show();
}

Button& AddWatchButton(Parent parent, const Place& place) {
    Button& button = AddButton(parent, "Watch", place, theme::special);
    button.GetObject().Add<WatchCaption>();
    return AddGlint(button);
}

Button& AddOkButton(Parent parent, const Place& place) {
    Button& ok = AddButton(parent, "OK", place, theme::buy);
    AddCaption(ok, "OK", Fill(14), theme::title);
    return ok;
}
