#include "framework/independent_manager.h"

void IDependentController::Enabled() {
    if (IIndependentManager* manager = TargetManager()) {
        Join(*manager);
    } else {
        waiting = StartRoutine(DelayedAdd());
    }
}

Routine IDependentController::DelayedAdd() {
    co_await Until([this] { return TargetManager() != nullptr; });
    Join(*TargetManager());
}

void IDependentController::Join(IIndependentManager& manager) {
    joined = manager;
    manager.AddToManager(*this);
}

void IDependentController::Disabled() {
    waiting.Stop();
    if (joined) joined->Remove(*this);
    joined = nullptr;
}
