#include "cards/prize_window.h"

#include "engine/objects/tween.h"
#include "widgets/celebration.h"

WindowParts PrizeWindow::MakePrizeWindow(const std::string& title, Vec2 size, float lower) {
    constexpr float raysReach = 1300;
    rays = &AddBox(*this, {Middle(raysReach), Middle(raysReach, lower - size.y / 2)}, "Rays")
                .GetObject()
                .Add<SunRays>();
    rays->count = 12;
    rays->color = theme::special.WithAlpha(0.13f);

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
    return button;
}

void PopIn(Object& object, float seconds, float delay) {
    tween::Kill(object);
    object.scale = {0, 0};
    tween::Scale(object, 1, seconds).SetEase(Ease::OutBounce).SetDelay(delay);
}

void Swell(Object& object, float amount, float seconds) {
    tween::Kill(object);
    object.scale = {1 + amount, 1 + amount};
    tween::Scale(object, 1, seconds).SetEase(Ease::OutBack);
}

ParticleImage& AddSparkles(Parent parent, const Place& place, int count, float speed, Color color) {
    auto& sparkles = AddBox(parent, place, "Sparkles").GetObject().Add<ParticleImage>();
    sparkles.picture = "summons/star";
    sparkles.size = {44, 44};
    sparkles.color = color;
    sparkles.burst = count;
    sparkles.speed = speed;
    sparkles.seconds = 0.6f;
    return sparkles;
}
