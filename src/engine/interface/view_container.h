#pragma once

#include "engine/interface/box.h"
#include "engine/objects/event.h"

// Shows and hides its object and everything below it. They fade in and out; with `Style::Zoom`, they also
// grow and shrink. Hidden objects keep running; they just cannot be seen or touched.
class ViewContainer : public Component {
public:
    enum class State { Hidden, Showing, Visible, Hiding };
    enum class Style { Zoom, Fade };

    explicit ViewContainer(State state = State::Hidden, Style style = Style::Zoom)
        : style(style), state(state) {}

    Event<> OnVisible, OnHidden;  // raised when the animation has ended
    Style style;
    float showSeconds = 0.25f, hideSeconds = 0.15f;

    // `Show` does nothing if the object is already shown or about to be. The same applies to `Hide`.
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

// Returns the names of all screens on which a container is shown or about to be.
std::vector<std::string> ListOpenScreens();
