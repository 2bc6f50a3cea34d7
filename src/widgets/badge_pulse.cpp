#include "widgets/badge_pulse.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/interface/box.h"

Routine AnimationSyncManager::SyncTime() {
    while (true) {
        const float next = globalAnimationProgress + Now().frameSeconds;
        globalAnimationProgress = next >= animationMaxTime ? 0 : next;
        co_await Frames(1);
    }
}

void NotificationAnimationSync::Update() {
    constexpr float growth = 0.12f;
    const auto* clock = Singleton<AnimationSyncManager>::get();
    Box* box = GetObject().Get<Box>();
    if (!clock || !box) return;
    const float part = clock->globalAnimationProgress / clock->animationMaxTime;
    box->zoom = 1 + growth * std::max(std::sin(part * 2 * pi), 0.0f);
}
