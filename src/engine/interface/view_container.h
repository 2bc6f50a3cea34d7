#pragma once

#include "engine/interface/box.h"
#include "engine/objects/event.h"

// Shows and hides what its object holds: it grows in with a little overshoot, and shrinks away. What is
// hidden goes on living; it is only not seen or touched.
class ViewContainer : public Component {
public:
    enum class State { Hidden, Showing, Visible, Hiding };
    enum class Style { Zoom, Fade };

    explicit ViewContainer(State state = State::Hidden, Style style = Style::Zoom)
        : style(style), state(state) {}

    Event<> OnVisible, OnHidden;  // once the animation has ended
    Style style;
    float showSeconds = 0.25f, hideSeconds = 0.15f;

    // Showing what is shown already, or about to be, changes nothing; so with hiding.
    void Show();
    void Hide();
    void InstantShow();
    void InstantHide();

    State GetState() const { return state; }
    bool IsVisible() const { return state == State::Showing || state == State::Visible; }

    void Wake() override;

private:
    void Change(State to, float seconds);
    void Finish(State end);

    State state;
};

// Names of all screens on which a container is shown or about to be.
std::vector<std::string> ListOpenScreens();
