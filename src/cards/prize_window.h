#pragma once

#include "widgets/celebration.h"
#include "widgets/simple_panel.h"

// A window for good news: rays turn behind it, and it has no cross unless it asks for one.
class PrizeWindow : public ISimplePanel {
protected:
    // `lower` moves it down from the middle, to make room for what stands on it.
    WindowParts MakePrizeWindow(const std::string& title, Vec2 size, float lower = 0);
    void Opened() override;
    void Resize(Vec2 size);  // the rays go with its upper edge

    SunRays* rays = nullptr;

private:
    ViewContainer* panelView = nullptr;
};

// The big orange WATCH with its film mark, or CLAIM for whoever has bought the videos away.
Button& AddWatchButton(Parent parent, const Place& place);

// The big green OK.
Button& AddOkButton(Parent parent, const Place& place);
