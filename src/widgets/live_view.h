#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"

// A piece of the interface that shows records: a window, a page behind a tab, a bar on the main screen. It is
// laid out once, and brought up to date when it comes into view and when something that it follows happens.
// Out of view it costs nothing.
class LiveView : public Component {
public:
    void Wake() override { Build(); }
    void Enabled() override { Refresh(); }

protected:
    virtual void Build() {}    // the layout, and what its controls do
    virtual void Refresh() {}  // the records as they are now

    template <class... Args>
    void Follow(Event<Args...>& event) {
        event.Add(*this, std::function<void(Args...)>([this](Args...) { RefreshSoon(); }));
    }
    // In the next frame, once however often it is asked: the row that was pressed outlives its own press.
    void RefreshSoon();

private:
    Routine RefreshNextFrame();
    RoutineHandle refreshing;
};
