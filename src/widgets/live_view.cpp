#include "widgets/live_view.h"

void LiveView::RefreshSoon() {
    if (IsActive() && !refreshing.IsRunning()) refreshing = StartRoutine(RefreshNextFrame());
}

Routine LiveView::RefreshNextFrame() {
    co_await Frames(1);
    Refresh();
}
