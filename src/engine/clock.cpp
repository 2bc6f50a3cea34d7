#include "engine/clock.h"

namespace {
Clock now;
}

const Clock& Now() { return now; }

void AdvanceClock(float gameSeconds, float realSeconds) {
    now.gameTime += gameSeconds;
    now.realTime += realSeconds;
    now.frameSeconds = gameSeconds;
    ++now.frame;
}
