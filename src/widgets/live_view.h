#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"

// A part of the interface that shows records: a window, a tab's page, a bar on the main screen. It is laid
// out once, and refreshed when it comes into view and at every event that it follows. It costs nothing while
// it is out of view.
class LiveView : public Component {
public:
    void Wake() override { Build(); }
    void Enabled() override { Refresh(); }

protected:
    virtual void Build() {}    // creates the layout, and connects its controls
    virtual void Refresh() {}  // shows the records as they are now

    template <class... Args>
    void Follow(Event<Args...>& event) {
        event.Add(*this, std::function<void(Args...)>([this](Args...) { RefreshSoon(); }));
    }
    // Refreshes in the next frame, and only once, however often this is called. So a row that was pressed
    // still exists while its press is handled.
    void RefreshSoon();

private:
    Routine RefreshNextFrame();
    RoutineHandle refreshing;
};
