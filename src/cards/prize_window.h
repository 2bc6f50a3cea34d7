#pragma once

#include "widgets/celebration.h"
#include "widgets/simple_panel.h"

// A window for good news. Rays turn behind it, and its cross is hidden by default.
class PrizeWindow : public ISimplePanel {
protected:
    // `lower` moves the window down from the middle, to make room for something on top of it.
    WindowParts MakePrizeWindow(const std::string& title, Vec2 size, float lower = 0);
    void Opened() override;
    void Resize(Vec2 size);  // the rays stay at its upper edge

    SunRays* rays = nullptr;

private:
    ViewContainer* panelView = nullptr;
};

// The big orange WATCH with a film icon, or CLAIM for players who have paid to skip the videos.
Button& AddWatchButton(Parent parent, const Place& place);

// The big green OK.
Button& AddOkButton(Parent parent, const Place& place);
