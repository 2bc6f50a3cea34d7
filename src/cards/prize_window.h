#pragma once

#include "widgets/simple_panel.h"

class ParticleImage;
class SunRays;

// A window for good news: rays turn behind it, and it has no cross unless it asks for one.
class PrizeWindow : public ISimplePanel {
protected:
    // `lower` moves it down from the middle, to make room for what stands on it.
    WindowParts MakePrizeWindow(const std::string& title, Vec2 size, float lower = 0);
    void Opened() override;

    SunRays* rays = nullptr;

private:
    ViewContainer* panelView = nullptr;
};

// The big orange WATCH with its film mark.
Button& AddWatchButton(Parent parent, const Place& place);

// Grows out of nothing and bounces.
void PopIn(Object& object, float seconds = 0.7f, float delay = 0);
// Swells for a moment; also when it is still doing so.
void Swell(Object& object, float amount = 0.15f, float seconds = 0.3f);

// Stars that spring from the middle of `place` at each `Play`.
ParticleImage& AddSparkles(Parent parent, const Place& place, int count, float speed,
                           Color color = theme::number);
